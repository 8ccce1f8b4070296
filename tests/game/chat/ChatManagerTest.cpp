#include "game/chat/ChatManager.h"
#include "engine/ui/ScrollView.h"
#include "message/proto/chat_message_desc.pb.h"
#include "tests/client/GameServer.h"
#include "tests/client/ui/WindowTest.h"

using ChatManagerTest = WindowTest;

TEST_F(ChatManagerTest, NobodySpeaksForTheHouse) {
    EXPECT_TRUE(ChatManager::CheckFilterWord("我是官方的人"));
    EXPECT_FALSE(ChatManager::CheckFilterWord("帶燈了嗎"));
    EXPECT_FALSE(ChatManager::CheckFilterWord(""));
}

namespace {
void Chat(std::string words) {
    proto::GCChatMsgBuf said;
    said.set_content(std::move(words));
    Say(said);
}
}

TEST_F(ChatManagerTest, WhatIsRepeatedAfterABreakWasSaidOnce) {
    const GameServer server;
    for (const char* words : {"a", "a", "b"}) Chat(words);
    ComeBack();
    for (const char* words : {"a", "b", "c", "b"}) Chat(words);
    std::string lines;
    for (const auto& line : ChatManager::Instance().GetWorldMessageList()) lines += line->content();
    EXPECT_EQ(lines, "aabcb");
}

TEST_F(ChatManagerTest, TheOldestLineMakesWayForTheHundredAndFirst) {
    for (int line = 0; line <= 100; ++line) Chat(Str(line));
    const auto& lines = ChatManager::Instance().GetWorldMessageList();
    EXPECT_EQ(Str(lines.size(), ": ", lines.front()->content(), " to ", lines.back()->content()), "100: 1 to 100");
}

TEST_F(ChatManagerTest, TheWindowOpensAtTheNewestLineAndStaysWhereThePlayerReads) {
    for (int line = 0; line < 30; ++line) Chat(Str(line));
    for (const char* visit : {"first", "second"}) {
        const Ref<UIWindowBase> window = UIManager::OpenUIWindow("ChatWindow");
        ScrollView& lines = window->Get<ScrollView>("chat_scrv");
        EXPECT_EQ(lines.Position().y, 0) << visit;
        lines.SetPosition({0, 1});
        EventCenter::News()();
        Engine::Step(0.1f);
        EXPECT_EQ(lines.Position().y, 1) << visit;
        UIManager::CloseUIWindow(window, false);
    }
}
