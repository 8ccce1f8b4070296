#include "game/rewards/GetItemWindow.h"
#include "engine/ui/Button.h"
#include "message/proto/reward_message_desc.pb.h"
#include "tests/client/ui/WindowTest.h"

using GetItemWindowTest = WindowTest;

TEST_F(GetItemWindowTest, OfGainsWithoutEndTheLastAreShown) {
    proto::RewardInfo reward;
    reward.add_herorewardlist(104);
    for (int gain = 0; gain <= 1000; ++gain) GetItemWindow::OpenWindow(reward);
    int looks = 0;
    for (; UIManager::GetUI("GetItemWindow") && looks < 1000; ++looks)
        UIManager::GetUI("GetItemWindow")->Get<Button>("shut_down_btn").Click();
    EXPECT_EQ(looks, 51);
}
