#include "game/player/AttributeManager.h"
#include "client/events/EventFactoryClass.h"
#include "game/player/CurrencyExpand.h"
#include "game/player/PlayerEvents.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/player_message_desc.pb.h"
#include "tests/client/ClientTest.h"
#include "tests/client/GameServer.h"

using namespace proto;

namespace {
class AttributeManagerTest : public ClientTest {
protected:
    using Properties = std::map<int, std::string>;

    void Change(const Properties& properties, RoleType role = HUMAN) {
        GCPropertyChangedStringBuf change;
        change.set_roletype(role);
        change.set_roleuuid(42);
        for (const auto& [key, value] : properties) (*change.mutable_properties())[key] = value;
        Say(change);
    }
    void Count(EventCode<> code) {
        EventFactoryClass::AddListener(code, [this, code] { ++heard[code.number]; });
    }

    std::map<int, int> heard;
};

TEST_F(AttributeManagerTest, EachAmountThatTheServerNamesIsStoredAndTold) {
    for (const EventCode<> code : {OP_CHANGE_GOLDCOIN, OP_CHANGE_DIAMOND, OP_CHANGE_VITALITY, OP_CHANGE_EXPERIENCE})
        Count(code);

    Change({{601, "青灯"}, {604, "12345"}, {618, "25000"}, {608, "96"}, {609, "120"}, {501, "7"}, {507, "100"}});
    EXPECT_EQ(AttributeManager::Name(), "青灯");
    EXPECT_EQ(AttributeManager::UUID(), 42);
    EXPECT_EQ(AttributeManager::GetGoldCoin().GetCurrencyStr(), "12千");
    EXPECT_EQ(AttributeManager::experience().GetCurrencyStr(), "2萬");
    EXPECT_EQ(AttributeManager::GetVitality().m_nowValue, 96);
    EXPECT_EQ(AttributeManager::GetVitality().m_maxValue, 120);
    EXPECT_EQ(AttributeManager::HumanLevel().m_level, 7);
    EXPECT_EQ(AttributeManager::GetCardBackpackLmitString(), "/ 100");
    EXPECT_EQ(heard, (std::map<int, int>{{4201, 1}, {4203, 1}, {4213, 1}}));

    Change({{619, "5"}}); // shares the diamonds' code
    EXPECT_EQ(heard[4202], 1);
    EXPECT_EQ(AttributeManager::GetGoldCoin().GetCurrency(), 12345);
}

TEST_F(AttributeManagerTest, WhoHearsOfOneAmountSeesAllOthersOfTheMessage) {
    int diamonds = 0;
    EventFactoryClass::AddListener(OP_CHANGE_GOLDCOIN,
                                   [&] { diamonds = AttributeManager::GetDiamond().GetCurrency(); });
    Change({{604, "1"}, {607, "3280"}});
    EXPECT_EQ(diamonds, 3280);
}

TEST_F(AttributeManagerTest, ValuesThatAreNoNumbersCostOnlyThemselves) {
    Change({{604, "10"}});
    const Quiet log;
    Change({{604, "99999999999"}, {607, "many"}, {501, "3"}});
    EXPECT_EQ(AttributeManager::GetGoldCoin().GetCurrency(), 10);
    EXPECT_EQ(AttributeManager::HumanLevel().m_level, 3);
    EXPECT_EQ(log.Lines().size(), 2u);
}

TEST_F(AttributeManagerTest, StaminaIsAskedForAgainWhenTheNextPointIsDue) {
    GameServer server;
    GCPowerTipsBuf times;
    times.set_nextrecovertime(1999);
    times.set_finishrecovertime(5000);
    Say(times);
    EXPECT_EQ(server.Heard<CGPowerTipsBuf>().size(), 0u);
    Engine::Step(0.9f);
    EXPECT_EQ(server.Heard<CGPowerTipsBuf>().size(), 0u);
    Engine::Step(0.2f);
    EXPECT_EQ(server.Heard<CGPowerTipsBuf>().size(), 1u);

    Say(times);
    times.set_finishrecovertime(0); // bought meanwhile
    Say(times);
    Engine::Step(2);
    EXPECT_EQ(server.Heard<CGPowerTipsBuf>().size(), 0u);
}

TEST_F(AttributeManagerTest, StaminaGoesOnCountingAfterALostLink) {
    GameServer server;
    ComeBack(false);
    EXPECT_EQ(server.Heard<CGPowerTipsBuf>().size(), 0u);
    ComeBack();
    EXPECT_EQ(server.Heard<CGPowerTipsBuf>().size(), 1u);
}

TEST(CurrencyExpandTest, AmountsAreShortened) {
    constexpr std::tuple<int, const char*, const char*> Cases[] = {
        {0, "0", "0"},
        {9999, "9999", "9999"},
        {10'000, "10千", "1萬"},
        {999'999, "999千", "99萬"},
        {1'000'000, "1百萬", "100萬"},
        {123'456'789, "123百萬", "1億"},
        {2'000'000'000, "2000百萬", "20億"},
        {-5, "", "-5"},
    };
    for (const auto& [amount, ofCurrencies, ofMaterials] : Cases) {
        EXPECT_EQ(CurrencyExpand::GetCurrencyStr(amount), ofCurrencies);
        EXPECT_EQ(CurrencyExpand::GetCurrencyString(amount), ofMaterials);
    }
}
}
