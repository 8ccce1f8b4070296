#include "client/ui/UIManagerExpand.h"
#include "client/ui/common/UIPromptPopWindow.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "game/main/FunctionOpenWindow.h"
#include "game/main/InterfaceJump.h"
#include "game/main/Main01Window.h"
#include "game/main/main02Window.h"
#include "game/player/NameWindow.h"
#include "message/proto/func_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"
#include "message/proto/question_message_desc.pb.h"
#include "tests/client/GameServer.h"
#include "tests/client/ui/WindowTest.h"

using namespace proto;

namespace {
class MainScreensTest : public WindowTest {
protected:
    static void Name(const char* name, const char* level) {
        GCPropertyChangedStringBuf player;
        (*player.mutable_properties())[601] = name;
        (*player.mutable_properties())[501] = level;
        Say(player);
    }
    template<class Message> static void Open(std::initializer_list<int> functions) {
        Message message;
        for (const int type : functions) message.add_funcinfolist()->set_functype(type);
        Say(message);
    }
    static void Show() {
        UIWIndowBaseExpand::Close();
        Engine::Step(0.1f);
    }
    template<class Window> static std::string TextOf(const char* control) {
        return UIManager::GetUI<Window>()->template Get<Text>(control).GetText();
    }
    template<class Window> static void Press(const char* button) {
        UIManager::GetUI<Window>()->template Get<Button>(button).Click();
        Engine::Step(0.1f);
    }
};

TEST_F(MainScreensTest, ALockedButtonSaysWhyAndLeadsNowhere) {
    Open<GCFuncListBuf>({106});
    Show();
    Scenode& quests = UIManager::GetUI<main02Window>()->GetScenode("QuestEntry_btn_5");
    Scenode& tower = UIManager::GetUI<main02Window>()->GetScenode("TowerEntry_btn_13");
    EXPECT_FALSE(quests.IsActive()); // this one hides until it opens
    EXPECT_TRUE(tower.Get("lock_img").IsActive());

    Press<main02Window>("TowerEntry_btn_13");
    EXPECT_TRUE(UIManager::GetUI("UIPromptCenterWindow"));
    EXPECT_TRUE(UIManager::GetUI<main02Window>());

    Open<GCFuncUpdateBuf>({202, 302});
    Engine::Step(0.1f);
    EXPECT_TRUE(quests.IsActive());
    EXPECT_FALSE(tower.Get("lock_img").IsActive());
    EXPECT_EQ(TextOf<FunctionOpenWindow>("function_txt"), "望月塔");
    EXPECT_TRUE(UIManager::GetUI<FunctionOpenWindow>()->GetScenode("two_nilc").IsActive());
}

TEST_F(MainScreensTest, WhateverHasOpenedMeanwhileIsPresented) {
    Open<GCFuncUpdateBuf>({302, 303});
    Open<GCFuncUpdateBuf>({303, 304});
    Show();
    for (const char* function : {"任務", "信箱", "集市"}) {
        EXPECT_EQ(TextOf<FunctionOpenWindow>("function_txt"), function);
        FunctionOpenWindow::CloseWindow();
        Engine::Step(0.1f);
    }
    Open<GCFuncUpdateBuf>({302, 303}); // some servers tell of all each time
    Engine::Step(1);
    EXPECT_FALSE(UIManager::GetUI<FunctionOpenWindow>());
    UIManager::DestroyAllHideUI();                 // as when memory is short
    UIManager::OpenUIWindow("FunctionOpenWindow"); // as scripts may
    EXPECT_EQ(TextOf<FunctionOpenWindow>("function_txt"), "集市");
}

TEST_F(MainScreensTest, AFunctionThatOpensOnTheWayToAMissionWaits) {
    const GameServer server;
    Show();
    GCOpenMissionStageBuf chapter;
    chapter.add_missioninfolist()->set_missionid(10101);
    Say(chapter);
    InterfaceJump::JumpUI(InterfaceJump::NextMission);
    Open<GCFuncUpdateBuf>({302});
    Engine::Step(0.1f);
    EXPECT_FALSE(UIManager::GetUI<FunctionOpenWindow>());
    Refuse();
    Engine::Step(0.1f);
    EXPECT_TRUE(UIManager::GetUI<FunctionOpenWindow>());
}

TEST_F(MainScreensTest, AQuestionnaireIsOfferedAsSoonAsItComes) {
    Show();
    const Scenode& button = UIManager::GetUI<Main01Window>()->GetScenode("question_btn_35");
    EXPECT_FALSE(button.IsActive());
    GCQuestionAddressBuf offer;
    offer.set_address("https://example.org");
    Say(offer);
    Engine::Step(0.1f);
    EXPECT_TRUE(button.IsActive());
}

TEST_F(MainScreensTest, TheWaysInStayOnScreensOfEveryShape) {
    Open<GCFuncListBuf>({106, 302});
    for (const Vec2 size : {Vec2(1920, 1080), Vec2(1024, 768), Vec2(2340, 1080), Vec2(1280, 800)}) {
        Camera::SetScreenSize(size);
        Show();
        const Camera& camera = UIManager::GetCamera("perspectiveUI");
        camera.Node().SetLocalPosition({-45, 0, -990}); // as the login places it
        Engine::Step(0.1f);
        for (const Ref<Button>& button : UIManager::GetUI<main02Window>()->Node().GetInChildren<Button>()) {
            const Rect area = UIRect::Of(button->Node())->Area();
            for (const Vec3 corner : {Vec3(area.x, area.y), Vec3(area.Right(), area.Top())}) {
                const Vec2 at = camera.WorldToScreen(button->Node().ToWorld() * corner).XY();
                EXPECT_TRUE(at.x >= 0 && at.y >= 0 && at.x <= size.x && at.y <= size.y)
                    << button->Node().Name() << " on " << size.x << " × " << size.y;
            }
        }
    }
}

TEST_F(MainScreensTest, TheHeroineIsWholeOnScreensOfEveryShape) {
    const Box drawn = Box::Of({-245, 0, 395, 580}); // as she stands
    for (const Vec2 size : {Vec2(1920, 1080), Vec2(1024, 768), Vec2(3840, 1080), Vec2(1080, 2340)}) {
        Camera::SetScreenSize(size);
        Show();
        const Scenode& figure = UIManager::GetUI<Main01Window>()->GetScenode("figure_kavro");
        const Camera& camera = *Canvas::Above(figure)->ShownBy();
        const Box place = figure.ToWorld() * drawn;
        for (const Vec3 corner : {place.min, place.max}) {
            const Vec2 at = camera.WorldToScreen(corner).XY();
            EXPECT_TRUE(at.x >= 0 && at.y >= 0 && at.x <= size.x && at.y <= size.y)
                << at.x << ", " << at.y << " on " << size.x << " × " << size.y;
        }
    }
}

TEST_F(MainScreensTest, ThePlayerTakesAnotherName) {
    Name("青燈行者", "7");
    Show();
    EXPECT_EQ(TextOf<Main01Window>("player_name_txt"), "青燈行者");
    EXPECT_EQ(TextOf<Main01Window>("player_lv_txt"), "7");

    Say(GCOpenChangeNameDlgBuf());
    for (const char* name : {"渡口的燈", "晚歸的船"}) {
        GCRandomNameBuf offer;
        offer.set_randomname(name);
        Say(offer);
        Engine::Step(0.1f);
        EXPECT_EQ(UIManager::GetUI<NameWindow>()->Get<InputField>("name_inputf").GetText(), name);
    }
    UIManager::GetUI<NameWindow>()->Get<InputField>("name_inputf").SetText("月");
    Press<NameWindow>("confirm_btn");
    EXPECT_TRUE(UIManager::GetUI<UIPromptPopWindow>());

    GCChangeNameBuf answer;
    answer.set_name("晚歸的船");
    Say(answer);
    Engine::Step(0.1f);
    EXPECT_FALSE(UIManager::GetUI<NameWindow>());
    EXPECT_EQ(TextOf<Main01Window>("player_name_txt"), "晚歸的船");
}
}
