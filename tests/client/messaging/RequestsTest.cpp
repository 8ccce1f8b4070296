#include "client/messaging/Requests.h"
#include "client/messaging/Login.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/player_message_desc.pb.h"
#include "message/proto/shop_message_desc.pb.h"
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
    void ComeBack(bool isKnown = true) {
        NetworkManager::Find(ServerKind::Game)->Connect();
        GCPlayerReconnectionBuf answer;
        answer.set_success(isKnown);
        Say(answer);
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
        answers == 0 ? Say(GCShopBuyBuf()) : Say(GCSystemMessageBuf()); // a refusal is an answer too
    }
    EXPECT_FALSE(Requests::IsDue<CGShopBuyBuf>());
    NetworkManager::Send(Order(1));
    EXPECT_EQ(Heard<CGShopBuyBuf>(), 1u);
}

TEST_F(RequestsTest, WhoHearsAnAnswerKnowsWhatWasAsked) {
    std::string heard;
    On<GCShopBuyBuf>([&](const GCShopBuyBuf&) {
        const auto order = Requests::Answered<CGShopBuyBuf>();
        heard += order ? Str(order->shopid(), ' ') : "none ";
    });
    for (const int goods : {1, 2, 3}) NetworkManager::Send(Order(goods));
    Say(GCShopBuyBuf());
    Say(GCSystemMessageBuf()); // the second is refused
    for (int answers = 0; answers < 2; ++answers) Say(GCShopBuyBuf());
    EXPECT_EQ(heard, "1 3 none ");
}

TEST_F(RequestsTest, AfterABreakQuestionsAreAskedAgainAndOrdersAreNot) {
    NetworkManager::Send(CGShopInfoBuf());
    NetworkManager::Send(Order(1));
    m_server.Leave();
    Engine::Step(0.1f);
    EXPECT_FALSE(Requests::IsDue<CGShopBuyBuf>()) << "the button is free";
    NetworkManager::Send(CGShopInfoBuf()); // nobody hears it
    Wait(20);                              // a long tunnel
    Heard<CGShopInfoBuf>();
    ComeBack();
    EXPECT_EQ(Heard<CGShopInfoBuf>(), 1u);
}

TEST_F(RequestsTest, ALinkWithoutAnswersIsMadeAnewOnceForEachThatTheServerIgnores) {
    Link& link = *NetworkManager::Find(ServerKind::Game);
    NetworkManager::Send(Order(1));
    Wait(6);
    EXPECT_TRUE(link.IsConnect());
    Wait(3);
    EXPECT_FALSE(link.IsConnect());
    link.Connect();
    NetworkManager::Send(Order(1));
    Wait(9);
    EXPECT_TRUE(link.IsConnect());
    EXPECT_FALSE(Requests::IsDue<CGShopBuyBuf>());
}

TEST_F(RequestsTest, WhoIsThrownOutAsksForNothingUntilTheNextLogin) {
    ComeBack(false);
    NetworkManager::Send(Order(1));
    EXPECT_EQ(Heard<CGShopBuyBuf>(), 0u);
    NetworkManager::Send(CGPlayerCookieLoginBuf());
    EXPECT_EQ(Heard<CGPlayerCookieLoginBuf>(), 1u);
    Say(GCSceneInfoBuf());
    NetworkManager::Send(Order(1));
    EXPECT_EQ(Heard<CGShopBuyBuf>(), 1u);
}
}
