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

class PicturesTest : public WindowTest {
protected:
    PicturesTest()
        : WindowTest({{"stories/dia_session1.csv", "1,1,,,,1,2,1,2,,\n2,2,,,,2,3,1,2,,\n3,3,,,,3,0,1,0,,\n"},
                      {"stories/func_bg1.csv", ""},
                      {"stories/func_cg1.csv", "1,1,,,,1,1,3,,,,1\n2,2,,,,1,2,0,,,,0\n"},
                      {"stories/func_dialog_box1.csv", "3,3,,,,1,3,,,3,0,,6,who is there?,1,0,,0,0\n"},
                      {"stories/func_role1.csv", ""}}) {}
};

TEST_F(PicturesTest, APictureStaysAndSomebodyWithoutANameHasAFace) {
    ASSERT_TRUE(PlotManage::OpenPlot(1, 1, 1));
    const Ref<PlotWindow> window = UIManager::GetUI<PlotWindow>();
    for (int session = 1; session <= 3; ++session) {
        for (int frame = 0; frame < 40; ++frame) Engine::Step(0.1f);
        EXPECT_EQ(PlotManage::Instance().SessionIndex(), session);
        EXPECT_TRUE(window->GetScenode("cg_img").IsActive());
        EXPECT_EQ(window->GetScenode("dialog_box_name_under_nilc").IsActive(), session == 3);
        window->Get<Button>("dialog_box_btn").Click();
    }
}
}
