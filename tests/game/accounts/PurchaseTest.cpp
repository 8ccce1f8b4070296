#include "tests/game/accounts/PhoneTest.h"

namespace {
class PurchaseTest : public PhoneTest {
protected:
    void Begin(const std::string& platform, const std::string& channel, const std::string& phone = "") {
        Start(platform, channel, phone);
        m_codes.clear();
        StorePayController::OnPayCallBack().Add([this](const PayResult& result) { m_codes += Str(result.code, ' '); });
    }
    std::string m_codes;
};
}

TEST_F(PurchaseTest, EachChannelPaysOnceWhateverIsTappedOrAnsweredTwice) {
    const struct {
        std::string platform, store, prePay;
        int ordersAsked;
        std::string paid; // store, order and price as the phone gets them
    } cases[] = {
        {"Android", "WX", "WX", 1, "WeiXin prepay 6"},
        {"Android", "IAppPay", "IAppPay", 1, "IAppPay order 0"},
        {"Android", "VIVO", "", 1, "VIVO order 6"},
        {"Android", "HuaWei", "HuaWei", 1, "HuaWei order 6"},
        {"Android", "UC", "", 1, "UC order 6"},
        {"Android", "m4399", "", 0, "m4399  6"},
        {"Android", "GooglePay", "GooglePay", 1, "GooglePay order 6"}, // no class of its own
        {"Android", "AliPay", "", 0, "AliPay  6"},
        {"WindowsEditor", "WX@tag", "", 1, "WeiXin prepay 6"},
        {"IPhonePlayer", "", "", 0, ""},
    };
    for (const auto& [platform, store, prePay, ordersAsked, paid] : cases) {
        SCOPED_TRACE(platform + " " + store);
        Begin(platform, "StoreName=" + store + "\n", "PrePay=" + prePay + "\n");
        const Quiet quiet;
        LogIn();
        Script(R"({"OnPay":{"after":0.2,"times":2}})");
        StorePayController::Pay("six");
        if (!paid.empty()) StorePayController::Pay("six");
        Wait(0.1f);
        EXPECT_EQ(Heard("PrePay2Service"), ordersAsked);
        const auto name = EnumByName<StoreName>(store.substr(0, store.find('@')));
        if (name)
            for (int i = 0; i < 2; ++i) Say(Order(*name));
        Wait(6);
        std::string orders;
        for (const LoopbackPhone::Order& order : Books().orders)
            orders += Str(order.storeName, ' ', order.orderID, ' ', order.price);
        EXPECT_EQ(orders, paid);
        EXPECT_EQ(m_codes, paid.empty() ? "-1 " : "-13 0 ");
        EXPECT_EQ(std::ranges::count(Books().requests, "Log LogPay"), paid.empty() ? 0 : 1);
    }
}

TEST_F(PurchaseTest, WhatKeepsAPurchaseFromTheStoreIsSaidOnce) {
    Begin("Android", "StoreName=WX|UC\nOpenRealName=true\n");
    const Quiet quiet;
    StorePayController::Pay("six");
    LogIn();
    StorePayController::Pay("seven");
    std::vector<PayPlatformInfo> offered;
    StorePayController::NeedSelectPayPlatformCallBack().Add(
        [&](const LocalizedGoodsInfo&, const std::vector<PayPlatformInfo>& platforms) { offered = platforms; });
    StorePayController::Pay("six");
    ASSERT_EQ(offered.size(), 2u);
    const LocalizedGoodsInfo goods = *StorePayController::GetGoodsInfo("six");
    StorePayController::OnSelectPayPlatform(goods, std::nullopt);
    EXPECT_EQ(std::exchange(m_codes, ""), "20206 -12 -10 ");

    // A minor: the platform knows what may still be paid, and answers twice.
    SDKManager::RealNameCallBack()({.realNameStatus = RealNameStatus::IsRealName, .isAdult = false});
    Script(R"({"CheckPayLimit":{"times":2,"members":{"IsPayLimit":"True"}}})");
    int32_t asked = 0; // in hundredths
    GlobalEvent::AddTypeEvent<CheckPayLimitResultEvent>(
        [&](const CheckPayLimitResultEvent& answer) { asked = answer.payAmount; });
    StorePayController::OnSelectPayPlatform(goods, offered[0]);
    Wait(0.2f);
    EXPECT_EQ(asked, 600);
    EXPECT_EQ(std::exchange(m_codes, ""), "-21 ");
    EXPECT_EQ(RealNameManager::GetRealNameStatus(), RealNameStatus::IsRealName);
    SDKManager::PayLimitCallBack()(false, 600); // nobody has asked
    SDKManager::RealNameCallBack()({.realNameStatus = RealNameStatus::NotRealName});
    StorePayController::OnSelectPayPlatform(goods, offered[0]);
    EXPECT_EQ(std::exchange(m_codes, ""), "-22 ");
    EXPECT_EQ(Heard("PrePay2Service"), 0);

    UserLogin2Client another;
    another.user.userID = "8";
    Say(another);
    Wait(0.1f);
    EXPECT_EQ(RealNameManager::GetRealNameStatus(), RealNameStatus::NotNeed) << "that was another player's";
    Say(UserLogout2Client());
    Wait(0.1f);
    StorePayController::Pay("six");
    StorePayController::OnSelectPayPlatform(goods, offered[0]); // chosen too late
    EXPECT_EQ(m_codes, "20206 20206 ");
    EXPECT_TRUE(Books().orders.empty());
}

TEST_F(PurchaseTest, AnOrderThatIsCutOffFailsAndALateStoreStillCounts) {
    Begin("Android", "StoreName=UC\n");
    const Quiet quiet;
    LogIn();
    StorePayController::Pay("six");
    LogIn(); // the link had broken
    EXPECT_EQ(std::exchange(m_codes, ""), "-1 ");
    Say(Order(StoreName::UC));
    Wait(0.1f);
    EXPECT_TRUE(Books().orders.empty()) << "nobody waits for it any more";

    Script(R"({"OnPay":{"after":7}})");
    StorePayController::Pay("six");
    Say(Order(StoreName::UC));
    Wait(0.2f);
    LogIn(); // told twice, while the store is busy
    StorePayController::Pay("six");
    Wait(8);
    EXPECT_EQ(m_codes, "-13 -1 0 ");
    EXPECT_EQ(Books().paid.at("7"), 6);
}

TEST_F(PurchaseTest, WithoutTheAccountServerAnOrderFailsAtOnce) {
    Begin("Android", "StoreName=WX\n");
    const Quiet quiet;
    LogIn();
    StorePayController::Pay("six");
    Wait(0.1f);
    CutOff();
    Wait(0.1f);
    EXPECT_EQ(std::exchange(m_codes, ""), "-1 ") << "nobody will answer any more";
    StorePayController::Pay("six");
    Wait(0.1f);
    EXPECT_EQ(m_codes, "-1 ");
}

TEST_F(PurchaseTest, WhatThePhoneDoesNotTakeFailsOnce) {
    for (const std::string store : {"WX", "UC", "m4399", "AliPay"}) {
        SCOPED_TRACE(store);
        Begin("Android", "StoreName=" + store + "\n");
        const Quiet quiet;
        LogIn();
        Script("it breaks on this");
        StorePayController::Pay("six");
        Say(Order(*EnumByName<StoreName>(store)));
        Wait(6);
        EXPECT_EQ(m_codes, "-1 ");
    }
}

TEST_F(PurchaseTest, AnOrderThatComesAfterThePlayerMayBuyElsewhereIsNotPaid) {
    Begin("Android", "StoreName=WX|UC\n");
    const Quiet quiet;
    LogIn();
    PayPlatformInfo store{.SDKName = "WX"};
    StorePayController::NeedSelectPayPlatformCallBack().Add(
        [&](const LocalizedGoodsInfo& goods, const std::vector<PayPlatformInfo>&) {
            StorePayController::OnSelectPayPlatform(goods, store);
        });
    StorePayController::Pay("six");
    Wait(31);
    store.SDKName = "UC";
    StorePayController::Pay("six");
    Say(Order(StoreName::WX));
    Say(Order(StoreName::UC));
    Wait(1);
    ASSERT_EQ(Books().orders.size(), 1u);
    EXPECT_EQ(Books().orders[0].storeName, "UC");
    EXPECT_EQ(m_codes, "0 ");
}

TEST_F(PurchaseTest, AStoresAnswerIsForWhoeverPaid) {
    for (const std::string store : {"WX", "UC", "m4399"}) {
        SCOPED_TRACE(store);
        Begin("Android", "StoreName=" + store + "\n");
        const Quiet quiet;
        const auto buy = [&](const std::string& order, const std::string& answer) {
            Script(answer);
            StorePayController::Pay("six");
            PrePay2Client prePay = Order(*EnumByName<StoreName>(store));
            prePay.prepay_id = prePay.mch_orderID = order;
            Say(prePay);
            Wait(0.5f);
        };
        LogIn("7");
        buy("first", R"({"OnPay":{"after":3}})");
        Say(UserLogout2Client());
        Wait(0.1f);
        LogIn("8");
        Wait(6);
        EXPECT_EQ(m_codes, "") << "the second player has bought nothing";
        buy("second", R"({"OnPay":{}})");
        EXPECT_EQ(std::exchange(m_codes, ""), "0 ");
        LogIn("7");
        EXPECT_EQ(m_codes, "0 ");
    }
}

TEST_F(PurchaseTest, AStoreThatNeverAnswersKeepsNobodyFromBuyingLater) {
    const struct {
        std::string store;
        float silence; // until its guard or the player's patience ends
        std::string codes;
    } cases[] = {{"UC", 6, "-13 -1 "}, {"m4399", 6, "-13 -1 "}, {"WX", 31, "-13 "}, {"AliPay", 31, "-13 "}};
    for (const auto& [store, silence, codes] : cases) {
        SCOPED_TRACE(store);
        Begin("Android", "StoreName=" + store + "\n");
        const Quiet quiet;
        LogIn();
        Script(R"({"OnPay":{"times":0}})");
        StorePayController::Pay("six");
        Say(Order(*EnumByName<StoreName>(store)));
        Wait(1);
        StorePayController::Pay("six"); // this tap is no answer of the store
        Wait(silence);
        EXPECT_EQ(std::exchange(m_codes, ""), codes);
        Script(R"({"OnPay":{}})");
        StorePayController::Pay("six");
        Say(Order(*EnumByName<StoreName>(store)));
        Wait(1);
        EXPECT_EQ(m_codes, "0 ");
        EXPECT_EQ(Books().orders.size(), 2u);
    }
}
