#include "game/chat/ChatManager.h"
#include "tests/client/ui/WindowTest.h"

using ChatManagerTest = WindowTest;

TEST_F(ChatManagerTest, NobodySpeaksForTheHouse) {
    EXPECT_TRUE(ChatManager::CheckFilterWord("我是官方的人"));
    EXPECT_FALSE(ChatManager::CheckFilterWord("帶燈了嗎"));
    EXPECT_FALSE(ChatManager::CheckFilterWord(""));
}
