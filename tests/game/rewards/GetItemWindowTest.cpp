#include "game/rewards/GetItemWindow.h"
#include "engine/ui/Button.h"
#include "message/proto/reward_message_desc.pb.h"
#include "tests/client/ui/WindowTest.h"

using GetItemWindowTest = WindowTest;

TEST_F(GetItemWindowTest, GainsWithoutEndAreShownInPart) {
    proto::RewardInfo reward;
    for (int hero = 0; hero < 5000; ++hero) reward.add_herorewardlist(104);
    GetItemWindow::OpenWindow(reward);
    Engine::Step(0.1f);
    int cards = 0;
    UIManager::GetUI("GetItemWindow")->Node().EachBelow([&](const Scenode& node) {
        cards += node.Name().starts_with("RewardCard_nilc");
    });
    EXPECT_GE(cards, 500);
    EXPECT_LT(cards, 510);

    reward.clear_herorewardlist();
    reward.add_herorewardlist(104);
    for (int gain = 0; gain < 1000; ++gain) GetItemWindow::OpenWindow(reward);
    int looks = 0;
    for (; UIManager::GetUI("GetItemWindow") && looks < 1000; ++looks)
        UIManager::GetUI("GetItemWindow")->Get<Button>("shut_down_btn").Click();
    EXPECT_EQ(looks, 51);
}
