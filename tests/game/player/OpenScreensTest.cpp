#include "engine/text/Text.h"
#include "message/proto/hero_message_desc.pb.h"
#include "tests/client/GameServer.h"
#include "tests/client/ui/WindowTest.h"

using namespace proto;

namespace {
using OpenScreensTest = WindowTest;

TEST_F(OpenScreensTest, ShowWhatThePlayerHasNow) {
    struct Case {
        const char *window, *control;
        RoleProperty property;
        std::string before, after;
    };
    const GameServer server;
    for (const auto& [window, control, property, before, after] :
         {Case{"CardListWindow", "add_txt", HERO_NUM_ROLE_PROPERTY, "0/ 50", "0/ 60"},
          {"CardBagWindow", "diam_num_txt", ALL_BOND_ROLE_PROPERTY, "50", "60"},
          {"BagWindow", "coin_num_txt", GOLD_ROLE_PROPERTY, "50", "60"},
          {"Main01Window", "player_lv_txt", LEVEL_ROLE_PROPERTY, "50", "60"}}) {
        const auto own = [&](const char* amount) {
            GCPropertyChangedStringBuf change;
            (*change.mutable_properties())[property] = amount;
            Say(change);
        };
        own("50");
        const Text& text = UIManager::OpenUIWindow(window)->Get<Text>(control);
        EXPECT_EQ(text.GetText(), before) << window;
        own("60");
        Engine::Step(0.1f);
        EXPECT_EQ(text.GetText(), after) << window;
    }
}
}
