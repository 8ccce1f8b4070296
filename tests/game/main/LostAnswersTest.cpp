#include "client/ui/UIManager.h"
#include "engine/text/Text.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/shop_message_desc.pb.h"
#include "tests/client/GameServer.h"
#include "tests/client/ui/WindowTest.h"
#include "tests/engine/Wait.h"

using namespace proto;

namespace {
class LostAnswersTest : public WindowTest {
protected:
    static void Hold(int gold) {
        GCPropertyChangedStringBuf change;
        (*change.mutable_properties())[GOLD_ROLE_PROPERTY] = Str(gold);
        Say(change);
    }

    GameServer m_server;
};
}

TEST_F(LostAnswersTest, WhatCameDuringSeveralBreaksIsShownTogether) {
    Hold(100);
    for (const int gold : {150, 170}) {
        NetworkManager::Send(CGShopBuyBuf());
        ComeBack();
        Hold(gold);
    }
    Wait(1.1f);
    const Ref<UIWindowBase> gains = UIManager::GetUI("GetItemWindow");
    ASSERT_TRUE(gains);
    EXPECT_EQ(gains->m_uiRoot->FindDeep("item_num_txt")->Get<Text>()->GetText(), "70");
}
