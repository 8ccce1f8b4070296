#include "client/events/EventFactoryClass.h"
#include "client/ui/ExpectedControls.h"
#include "client/ui/UIManager.h"
#include "engine/assets/Assets.h"
#include "engine/scene/Template.h"
#include "game/main/InterfaceJump.h"
#include "tests/client/assets/References.h"
#include "tests/tour/Tour.h"

TOUR(AScreenHoldsNoMoreHoweverOftenItIsDrawn) {
    i.Enter();
    i.Expect("获取数据有误"); // nobody has said which hero is meant
    for (const std::string& name : ExpectedControls::Names()) {
        if (!Assets::Load<Template>(name)->Tree().Get<UIWindowBase>()) continue;
        const auto referencesAfter = [&](int drawings) {
            const Ref<UIWindowBase> window = UIManager::OpenUIWindow(name);
            for (int drawn = 1; drawn < drawings; ++drawn) window->Refresh();
            i.Wait(0.1f); // for the server's answers
            if (UIManager::GetIsExits(window)) UIManager::CloseUIWindow(window, false);
            i.Step();
            return AllReferences();
        };
        referencesAfter(2);
        const int before = referencesAfter(1);
        EXPECT_EQ(referencesAfter(5), before) << name;
    }
}

TOUR(AScreenOnWhichNothingMovesIsNotDrawnAgain) {
    i.See("MainLoginWindow");
    i.Wait(2);
    const uint64_t before = Scenode::ChangeCount(), scenery = Scenode::SceneryCount();
    i.Wait(2);
    EXPECT_GT(Scenode::ChangeCount(), before) << "the sea drifts";
    EXPECT_EQ(Scenode::ChangeCount() - before, Scenode::SceneryCount() - scenery) << "all else rests";

    i.Enter([](practice::Player& me) { WinMissions(me, 10110); });
    constexpr std::pair<const char*, const char*> Still[] = {{"BagEntry_btn_6", "BagWindow"},
                                                             {"CardEntry_btn_3", "CardListWindow"},
                                                             {"StarEntry_btn_4", "CardDevelopWindow"},
                                                             {"TowerEntry_btn_13", "TowerWindow"},
                                                             {"LevelEntry_btn_2", "WorldMap2Window"}};
    for (const auto& [button, window] : Still) {
        i.Press(Str("main02Window/", button));
        i.See(window);
        i.Wait(2); // until all has arrived
        const uint64_t changes = Scenode::ChangeCount();
        EventCenter::News()(); // of something else
        i.Wait(2);
        EXPECT_EQ(Scenode::ChangeCount(), changes) << window;
        InterfaceJump::Leave(window);
    }
}
