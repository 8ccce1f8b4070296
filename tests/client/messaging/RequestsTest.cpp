#include "client/messaging/Requests.h"
#include "client/messaging/GameNetCommand.h"
#include "client/messaging/Login.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/item_message_desc.pb.h"
#include "message/proto/message_type_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"
#include "message/proto/player_message_desc.pb.h"
#include "message/proto/shop_message_desc.pb.h"
#include "message/proto/tower_message_desc.pb.h"
#include "tests/client/ClientTest.h"
#include "tests/client/GameServer.h"
#include "tests/engine/Quiet.h"
#include "tests/engine/Wait.h"

using namespace proto;

namespace {
CGShopBuyBuf Order(int goods) {
    CGShopBuyBuf order;
    order.set_shopid(goods);
    return order;
}

class RequestsTest : public ClientTest {
protected:
    RequestsTest() {
        ApplicationManager::s_launch = [](ApplicationManager&) {};
        ApplicationManager::Start(ApplicationSettings()); // whose frames the links live in
        ServerMessages::Init();
    }
    static void ComeBack(bool isKnown = true) {
        NetworkManager::Find(ServerKind::Game)->Connect();
        ::ComeBack(isKnown);
    }
    template<class Request> size_t Heard() { return m_server.Heard<Request>().size(); }

    const Quiet quiet;
    GameServer m_server;
};

TEST_F(RequestsTest, WhoPressesTwiceBuysOnce) {
    NetworkManager::Send(Order(1));
    NetworkManager::Send(Order(1));
    NetworkManager::Send(Order(2));
    EXPECT_EQ(Heard<CGShopBuyBuf>(), 2u);
    for (int answers = 0; answers < 2; ++answers) {
        EXPECT_TRUE(Requests::IsDue<CGShopBuyBuf>());
        answers == 0 ? Say(GCShopBuyBuf()) : Refuse();
    }
    EXPECT_FALSE(Requests::IsDue<CGShopBuyBuf>());
    NetworkManager::Send(Order(1));
    EXPECT_EQ(Heard<CGShopBuyBuf>(), 1u);
    Wait(0.1f);
    Say(GCCostFailDlgBuf()); // too few diamonds
    Say(GCPingBuf());
    EXPECT_FALSE(Requests::IsDue<CGShopBuyBuf>());
}

/// The finger goes on while the server thinks for fifteen seconds, and says something about another matter.
TEST_F(RequestsTest, WhateverKindOfServerWhatIsDueIsPaidOnceAndTheLinkStands) {
    const struct {
        const char* kind;
        int pongs; // after so many seconds
    } servers[] = {{"all in turn", 15}, {"pings before the rest", 1}, {"no pings", 99}};
    for (const auto& [kind, pongs] : servers) {
        SCOPED_TRACE(kind);
        size_t paid = 0;
        for (int second = 1; second <= 15; ++second) {
            NetworkManager::Send(Order(1));
            paid += Heard<CGShopBuyBuf>();
            Wait(1);
            if (second == 15) Say(GCShopBuyBuf());
            if (second == pongs) Say(GCPingBuf());
            if (second == 5) Say(GCSystemMessageBuf());
        }
        EXPECT_EQ(paid, 1u);
        EXPECT_FALSE(Requests::IsDue<CGShopBuyBuf>());
        EXPECT_TRUE(NetworkManager::IsConnect());
        ComeBack();
    }
}

/// The server's text was about something else, and its pongs don't wait for the rest.
TEST_F(RequestsTest, WhatWasTakenForRefusedStillCountsWhenItsAnswerComes) {
    std::string heard;
    On<GCShopBuyBuf>([&] { heard += Str(Requests::Answered<CGShopBuyBuf>()->shopid(), ' '); });
    for (const bool isFirst : {true, false}) {
        NetworkManager::Send(Order(5));
        Wait(0.1f);
        Say(GCSystemMessageBuf());
        Say(GCPingBuf());
        Wait(1.5f);
        EXPECT_TRUE(Requests::IsDue<CGShopBuyBuf>());
        Wait(4.5f);
        EXPECT_EQ(Requests::IsDue<CGShopBuyBuf>(), !isFirst) << "such a server is known by its last answer";
        Say(GCShopBuyBuf());
    }
    EXPECT_EQ(heard, "5 5 ");

    NetworkManager::Send(Order(6));
    Refuse();
    NetworkManager::Send(Order(7));
    for (const int goods : {6, 7}) {
        EXPECT_TRUE(Requests::IsDue<CGShopBuyBuf>());
        GCShopBuyBuf answer;
        answer.set_shopid(goods);
        Say(answer);
    }
    EXPECT_EQ(heard, "5 5 6 7 ");
    EXPECT_FALSE(Requests::IsDue<CGShopBuyBuf>());
}

/// What the player wanted to use is refused, and he goes on to something else at once.
TEST_F(RequestsTest, ARefusedOrderTakesNoAnswerFromTheNext) {
    int used = 0;
    On<GCItemUpdateBuf>([&] { used = Requests::Answered<CGUseItemBuf>()->index(); });
    for (const bool answersPings : {true, false}) {
        for (const int index : {1, 2}) {
            CGUseItemBuf order;
            order.set_index(index);
            NetworkManager::Send(order);
            Wait(0.1f);
            index == 1 ? Say(GCSystemMessageBuf()) : Say(GCItemUpdateBuf());
            if (answersPings) Say(GCPingBuf());
        }
        EXPECT_EQ(used, 2);
        NetworkManager::Send(CGBuyPowerBuf());
        Say(GCCostFailDlgBuf()); // too few diamonds
        Wait(90);
        EXPECT_TRUE(NetworkManager::IsConnect());
        ComeBack();
    }
}

/// After a refusal the player uses something else, one piece after another.
TEST_F(RequestsTest, WhatHasBeenAnsweredCanBeOrderedAgain) {
    for (int pressed = 0; pressed < 4; ++pressed) {
        CGUseItemBuf order;
        order.set_index(pressed == 0 ? 1 : 2);
        NetworkManager::Send(order);
        EXPECT_EQ(Heard<CGUseItemBuf>(), 1u) << pressed;
        Wait(0.1f);
        pressed == 0 ? Say(GCSystemMessageBuf()) : Say(GCItemUpdateBuf());
        Say(GCPingBuf());
    }
}

TEST_F(RequestsTest, WhatThePlayerIsTooPoorForTakesNoAnswer) {
    int used = 0;
    On<GCItemUpdateBuf>([&] { used = Requests::Answered<CGUseItemBuf>()->index(); });
    for (const int first : {0, 1}) { // the link has had a pong before the second pair
        for (const int index : {first, 2}) {
            CGUseItemBuf order;
            order.set_index(index);
            NetworkManager::Send(order);
        }
        Wait(0.1f);
        Say(GCCostFailDlgBuf()); // both answers come in one frame
        Say(GCItemUpdateBuf());
        Say(GCPingBuf());
        EXPECT_EQ(std::exchange(used, 0), 2) << first;
        Wait(30);
        EXPECT_TRUE(NetworkManager::IsConnect());
    }
}

/// Between two orders the server says something about another matter.
TEST_F(RequestsTest, WordsInPassingLetNobodyPayTwice) {
    const auto use = [](int index) {
        CGUseItemBuf order;
        order.set_index(index);
        NetworkManager::Send(order);
        Wait(0.1f);
    };
    std::string used;
    On<GCItemUpdateBuf>([&] { used += Str(Requests::Answered<CGUseItemBuf>()->index(), ' '); });
    for (const bool answersPings : {true, false}) {
        const auto answer = [&] {
            Say(GCItemUpdateBuf());
            if (answersPings) Say(GCPingBuf());
        };
        use(3);
        answer();
        use(1);
        Say(GCSystemMessageBuf());
        use(2);
        answer(); // to the first
        Heard<CGUseItemBuf>();
        use(2);
        EXPECT_EQ(Heard<CGUseItemBuf>(), 0u) << "it is still due";
        answer();
        if (answersPings) EXPECT_EQ(used, "3 1 2 ");
        ComeBack();
    }
}

TEST_F(RequestsTest, ARefusalIsKnownByThePingBehindItOrAfterAWhile) {
    for (const bool isInTurn : {true, false}) {
        NetworkManager::Send(Order(1));
        Wait(0.1f);
        if (!isInTurn) Say(GCPingBuf());
        isInTurn ? Say(GCNotifyExceptionBuf()) : Say(GCSystemMessageBuf());
        EXPECT_TRUE(Requests::IsDue<CGShopBuyBuf>());
        if (isInTurn) Say(GCPingBuf());
        Wait(isInTurn ? 3.2f : 20);
        EXPECT_FALSE(Requests::IsDue<CGShopBuyBuf>());
        EXPECT_TRUE(NetworkManager::IsConnect());
    }
}

TEST_F(RequestsTest, WhoHearsAnAnswerKnowsWhatWasAskedWhateverItsPlace) {
    std::string heard;
    On<GCShopBuyBuf>([&](const GCShopBuyBuf&) {
        const auto order = Requests::Answered<CGShopBuyBuf>();
        heard += order ? Str(order->shopid(), ' ') : "none ";
    });
    for (const int goods : {1, 2, 3, 4}) NetworkManager::Send(Order(goods));
    Wait(0.1f);
    Say(GCSystemMessageBuf()); // about something else, or refuses one of them
    for (const int goods : {1, 4, 0, 2, 3}) {
        GCShopBuyBuf answer;
        answer.set_shopid(goods); // 0: it names none
        Say(answer);
    }
    EXPECT_EQ(heard, "1 4 2 3 none ");
}

TEST_F(RequestsTest, WhatAnAnswerLeavesOutTheRequestHasNamed) {
    std::string heard;
    On<GCDrawMissionStageRewardBuf>([&](const GCDrawMissionStageRewardBuf& chest) {
        heard += Str(chest.missionstageid(), ":", chest.drawindex(), " ");
    });
    On<GCOpenMissionStageBuf>([&](const GCOpenMissionStageBuf& chapter) {
        heard += Str(chapter.missionstageid(), " "); // told twice to somebody impatient
    });
    On<GCRemoveItemBuf>([&](const GCRemoveItemBuf& gone) { heard += Str(gone.index(), " "); });
    CGDrawMissionStageRewardBuf order;
    order.set_missionstageid(7);
    order.set_drawindex(2);
    NetworkManager::Send(order);
    GCDrawMissionStageRewardBuf answer;
    Say(answer);
    Say(answer); // unasked
    CGOpenMissionStageBuf question;
    question.set_missionstageid(3);
    NetworkManager::Send(question);
    for (int time = 0; time < 2; ++time) Say(GCOpenMissionStageBuf());
    CGSellItemBuf sale;
    sale.set_index(5);
    NetworkManager::Send(sale);
    Say(GCRemoveItemBuf()); // the first thing in the bag has gone
    EXPECT_EQ(heard, "7:2 0:0 3 3 0 ");
}

/// It names the first chapter all the time.
TEST_F(RequestsTest, WhoHearsAnAnswerKnowsWhatWasAskedWhateverTheServerNames) {
    std::string heard;
    On<GCOpenMissionStageBuf>([&](const GCOpenMissionStageBuf&) {
        const auto asked = Requests::Answered<CGOpenMissionStageBuf>();
        heard += asked ? Str(asked->missionstageid(), " ") : "again ";
    });
    GCOpenMissionStageBuf answer;
    answer.set_missionstageid(1);
    for (const std::vector<int>& chapters : {std::vector{1}, {2}, {3, 4}, {2, 1}, {5}}) {
        for (const int chapter : chapters) {
            CGOpenMissionStageBuf question;
            question.set_missionstageid(chapter);
            NetworkManager::Send(question);
        }
        for (size_t answers = 0; answers < chapters.size(); ++answers) Say(answer);
    }
    EXPECT_EQ(heard, "1 2 4 1 again 5 ");
}

/// Whom a message answers can only be told by reading it.
TEST_F(RequestsTest, AnEndlessAnswerIsRefusedThereToo) {
    NetworkManager::Send(CGUseItemBuf());
    std::string items;
    for (int i = 0; i <= 100'000; ++i) items += {GCBagUpdateBuf::kItemsFieldNumber << 3 | 2, 0};
    Requests::Hear({GC_BAG_UPDATE, items});
    ASSERT_FALSE(quiet.Lines().empty());
    EXPECT_NE(quiet.Lines().back().find("too many records"), std::string::npos) << quiet.Lines().back();
}

TEST_F(RequestsTest, QuestionsAreFreeAndRepeatedUntilTheyAreAnswered) {
    const auto ask = [](int shop) {
        CGShopInfoBuf question;
        question.set_shoptype(shop);
        NetworkManager::Send(question);
    };
    for (const int shop : {1, 3, 1}) ask(shop);
    EXPECT_EQ(Heard<CGShopInfoBuf>(), 3u);
    Wait(11);
    EXPECT_EQ(Heard<CGShopInfoBuf>(), 1u) << "who has left a page needs it no more";
    Say(GCShopInfoBuf());
    Wait(11);
    EXPECT_EQ(Heard<CGShopInfoBuf>(), 0u);
    ask(1);
    Say(GCSystemMessageBuf()); // the shop is closed
    Wait(11);
    EXPECT_EQ(Heard<CGShopInfoBuf>(), 1u);
    ask(1);
    Wait(11);
    EXPECT_EQ(Heard<CGShopInfoBuf>(), 2u) << "the server has answered such questions since the last repetition";
}

TEST_F(RequestsTest, WhoChoosesOnePageAfterTheOtherSeesTheLast) {
    std::string shown;
    On<GCOpenMissionStageBuf>([&](const GCOpenMissionStageBuf& stage) { shown += Str(stage.missionstageid(), ' '); });
    const auto answer = [](int chapter) {
        GCOpenMissionStageBuf stage;
        stage.set_missionstageid(chapter);
        Say(stage);
    };
    const auto ask = [](int chapter) {
        CGOpenMissionStageBuf question;
        question.set_missionstageid(chapter);
        NetworkManager::Send(question);
    };
    for (const int chapter : {1, 2, 1}) ask(chapter);
    for (const int chapter : {1, 2, 1}) answer(chapter);
    EXPECT_EQ(shown, "1 1 ");
    answer(3); // nobody asked: the server wants it to be seen
    EXPECT_EQ(shown, "1 1 3 ");

    for (const int chapter : {1, 2}) ask(chapter);
    answer(1);
    Heard<CGOpenMissionStageBuf>();
    ComeBack();
    const auto again = m_server.Heard<CGOpenMissionStageBuf>();
    ASSERT_EQ(again.size(), 1u) << "the last is still to come";
    EXPECT_EQ(again[0].missionstageid(), 2);
}

TEST_F(RequestsTest, AfterABreakQuestionsAreAskedAgainAndOrdersAreNot) {
    NetworkManager::Send(CGPlayerCookieLoginBuf());
    NetworkManager::Send(CGShopInfoBuf());
    NetworkManager::Send(Order(1));
    m_server.Leave();
    Engine::Step(0.1f);
    EXPECT_FALSE(Requests::IsDue<CGShopBuyBuf>()) << "the button is free";
    NetworkManager::Send(CGShopInfoBuf()); // nobody hears it
    Wait(20);                              // a long tunnel
    NetworkManager::Find(ServerKind::Game)->Connect();
    Engine::Step(0.1f);
    EXPECT_EQ(Heard<CGPingBuf>(), 0u) << "before the player says who he is";
    NetworkManager::Send(CGPlayerReconnectionBuf());
    NetworkManager::Send(CGOpenTowerBuf()); // will be asked then
    NetworkManager::Send(CGPingBuf());      // as each fight does
    Wait(1);
    EXPECT_EQ(Heard<CGPingBuf>(), 0u) << "the server doesn't know yet who asks";
    NetworkManager::Send(Order(2));
    EXPECT_FALSE(Requests::IsDue<CGShopBuyBuf>());
    Wait(14);
    EXPECT_EQ(Heard<CGShopInfoBuf>(), 0u);
    ComeBack();
    EXPECT_EQ(Heard<CGShopInfoBuf>(), 1u);
    EXPECT_TRUE(Requests::IsDue<CGOpenTowerBuf>());
}

TEST_F(RequestsTest, ALostAnswerCostsALinkAndTheNextOrderGetsTwiceAsLong) {
    for (const float patience : {20, 40, 80, 80}) {
        NetworkManager::Send(Order(1));
        Wait(patience - 0.5f);
        EXPECT_TRUE(NetworkManager::IsConnect()) << patience;
        Wait(1);
        EXPECT_FALSE(NetworkManager::IsConnect()) << patience;
        ComeBack();
    }
}

TEST_F(RequestsTest, AnOrderWhoseAnswerNobodyKnowsCostsOneLink) {
    for (const bool isFirst : {true, false}) {
        NetworkManager::Send(Order(1));
        Wait(0.1f);
        Say(GCPingBuf());
        Wait(41);
        EXPECT_EQ(NetworkManager::IsConnect(), !isFirst);
        EXPECT_FALSE(Requests::IsDue<CGShopBuyBuf>());
        if (isFirst) ComeBack();
    }
}

TEST_F(RequestsTest, WhatAServerMayLeaveUnansweredCostsNoLink) {
    for (const int request : {CG_REPORT_BULLET_SCREEN, CG_TEST_STRING, CG_QUESTION_BUTTON, CG_OPEN_TOWER, CG_RECHARGE})
        GameNetCommand::SendMsg(request);
    Wait(100);
    EXPECT_TRUE(NetworkManager::IsConnect());
    EXPECT_EQ(Heard<CGOpenTowerBuf>(), 2u) << "questions are repeated once";
}

TEST_F(RequestsTest, WhoIsThrownOutAsksForNothingUntilTheNextLogin) {
    ComeBack(false);
    NetworkManager::Send(Order(1));
    EXPECT_EQ(Heard<CGShopBuyBuf>(), 0u);
    NetworkManager::Send(CGPlayerCookieLoginBuf());
    EXPECT_EQ(Heard<CGPlayerCookieLoginBuf>(), 1u);
    NetworkManager::Send(Order(1));
    EXPECT_EQ(Heard<CGShopBuyBuf>(), 1u);
}
}
