#include "client/states/ApplicationStatusManager.h"
#include "client/ui/lists/CircularList.h"
#include "engine/assets/Assets.h"
#include "engine/input/Keys.h"
#include "engine/render/SortingGroup.h"
#include "engine/scene/Scenes.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "game/devtools/SampleWindow.h"

// Small samples of what windows, states and components can do. The samples without code are only templates.

namespace {
/// A game with a way back, whose parts come from all sides.
class GameWindow : public SampleWindow {
    void OnOpen() override {
        AddOnClickListener("Button_Return", [] { ApplicationStatusManager::EnterStatus("DemoStatus", true); });
        SetImageSprite("testimageload", "711_405");
    }
    Routine EnterAnim() override {
        co_await Seconds(0.2f);
        SlideParts(1);
        Scenode& hero = GetScenode("Hero001");
        AnimSystem::StopAnim(hero); // from the last time
        AddAnimData(AnimSystem::WixelColor({.target = hero,
                                            .from = Color(),
                                            .to = {0, 1, 0},
                                            .time = 0.3f,
                                            .isChild = true,
                                            .repeat = RepeatType::PingPang}));
        Routine rest = SampleWindow::EnterAnim();
        co_await rest;
    }
    Routine ExitAnim() override {
        SlideParts(-1);
        return SampleWindow::ExitAnim();
    }
    /// Onto the screen, or off it.
    void SlideParts(float in) {
        Slide(GetScenode("Text_Title"), {0, 50 * in}, {0, -50 * in});
        Slide(GetScenode("Button_Return"), {0, -70 * in}, {0, 70 * in});
    }
};
COMPONENT(GameWindow)

/// Has a scene behind it while it is open.
class UIWarWindow : public SampleWindow {
    void OnOpen() override { Scenes::Load("BattleScene"); }
    void OnClose() override { Scenes::Unload("BattleScene"); }
};
COMPONENT(UIWarWindow)

/// Has a scene behind it where services are tried.
class TestSceneWindow : public SampleWindow {
    void OnOpen() override { Scenes::Load("TestScene"); }
    void OnClose() override { Scenes::Unload("TestScene"); }
};
COMPONENT(TestSceneWindow)

/// Takes its time, and has no parts.
class test02Window : public SampleWindow {
    void OnInit() override {}
    Routine EnterAnim() override { return Ended(Fade(0, 1, 1)); }
    Routine ExitAnim() override { return Ended(Fade(1, 0, 1)); }
};
COMPONENT(test02Window)

/// Puts two objects onto other sorting layers when the space key is pressed.
class dynamicLayer : public Component {
    SETTINGS(dynamicLayer, m_ss1, m_ss2)
    void OnFrame() override {
        if (!Keys::IsPressedNow("Space")) return;
        SetLayer(*m_ss1, "WarSceneBG");
        SetLayer(*m_ss2, "RoleLayer");
    }
    static void SetLayer(SortingGroup& group, std::string layer) { group.Set(std::move(layer), group.Order()); }

    Ref<SortingGroup> m_ss1, m_ss2;
};
COMPONENT(dynamicLayer)

/// Fills the circular list of its object with hundreds of goods.
class SampleGoods : public Component {
    static constexpr std::string_view Icons[] = {"icon_coin",    "icon_exp",    "icon_dust",   "icon_diamond",
                                                 "icon_stamina", "icon_ticket", "icon_crystal"};
    void OnStart() override {
        CircularList& list = *Node().Get<CircularList>();
        list.Init([](Scenode& cell, int number) {
            const int kind = number * 5 % 7;
            cell.Get<Image>()->SetPicture(Assets::Load<Sprite>(Str("item_frame_", 1 + kind % 6)));
            cell.Get("icon_img").Get<Image>()->SetPicture(Assets::Load<Sprite>(Icons[kind]));
            cell.Get("num_txt").Get<Text>()->SetText(Str(number));
        });
        list.ShowList(400);
    }
};
COMPONENT(SampleGoods)

/// A state in which nothing happens.
class UItest : public IApplicationStatus {};
STATUS(UItest)
}
