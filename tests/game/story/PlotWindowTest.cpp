#include "game/story/PlotWindow.h"
#include "engine/ui/Button.h"
#include "game/story/PlotManage.h"
#include "tests/client/ui/WindowTest.h"
#include "tests/engine/Quiet.h"

namespace {
/// A table of pictures that nobody has painted.
std::string Unpainted() {
    std::string table = "Uid,Id,E_name,C_name,Desc\n-\nint,int,string,string,string\n-\n";
    for (int id = 1; id < 100; ++id) table += Str(id, ",", id, ",nowhere_", id, ",,\n");
    return table;
}

class PlotWindowTest : public WindowTest {
protected:
    PlotWindowTest()
        : WindowTest({{"tables/img_bg.csv", Unpainted()},
                      {"tables/img_cg.csv", Unpainted()},
                      {"tables/img_role.csv", Unpainted()},
                      {"tables/img_dialog_box_avatar.csv", Unpainted()}}) {}
    const Quiet m_quiet;
};

TEST_F(PlotWindowTest, AStoryGoesOnWithoutThePicturesThatAreMissing) {
    ASSERT_TRUE(PlotManage::OpenPlot(1, 1, 1));
    UIManager::GetUI<PlotWindow>()->Get<Button>("story_zhanting_btn").Click(); // by itself, up to the choice
    const auto chooses = [] { return UIManager::GetUI<PlotWindow>()->GetScenode("Options_nic").IsActive(); };
    for (int frame = 0; frame < 3000 && !chooses(); ++frame) Engine::Step(0.1f);
    ASSERT_TRUE(chooses());
    UIManager::GetUI<PlotWindow>()->Node().FindDeep("Options_btn")->Get<Button>()->Click();
    for (int frame = 0; frame < 3000 && PlotManage::IsOpen(); ++frame) Engine::Step(0.1f);
    EXPECT_FALSE(PlotManage::IsOpen());
}
}
