#include "client/values/MathPlus.h"
#include "client/time/StagelBehaviour.h"
#include "tests/client/ClientTest.h"

namespace {
using MathPlusTest = ClientTest;
}

TEST_F(MathPlusTest, CutsAndRoundsDecimals) {
    struct Case {
        float f;
        int count;
        float kept, rounded;
    };
    for (const Case& c : {Case{2.75f, 1, 2.7f, 2.8f},
                          {2.74f, 1, 2.7f, 2.7f},
                          {-2.75f, 1, -2.7f, -2.7f},
                          {1234.5f, 0, 1234, 1235},
                          {3e9f, 0, 3e9f, 3e9f}, // more than four bytes hold
                          {2.789f, 8, 2.789f, 2.789f}}) {
        EXPECT_FLOAT_EQ(FloatPlus::KeepDecimal(c.f, c.count), c.kept) << c.f;
        EXPECT_FLOAT_EQ(FloatPlus::KeepDecimalExtend(c.f, c.count), c.rounded) << c.f;
    }
}

TEST_F(MathPlusTest, PacksNumbers) {
    using BytePlus::Bytes;
    EXPECT_EQ(BytePlus::GetByte(258), (Bytes{0, 0, 1, 2}));
    EXPECT_EQ(BytePlus::GetInt(Bytes{0xFF, 0xFF, 0xFF, 0xFE}), -2);
    EXPECT_EQ(BytePlus::GetFloat(BytePlus::GetByte(1.5f, 2), 2), 1.5f);
    EXPECT_EQ(BytePlus::GetByte(-1e9f, 2), (Bytes{0x80, 0, 0, 0}));
    EXPECT_THROW(BytePlus::GetInt(std::array<uint8_t, 3>()), std::runtime_error);
    EXPECT_EQ(IntPlus::Power(2, 31), std::numeric_limits<int>::min());
    EXPECT_EQ(IntPlus::Power(10, 0), 1);
}

TEST_F(MathPlusTest, MovesInEqualSteps) {
    auto range = Vector2RangeData::GetRangeByData({1, 3}, {0, 0}, 0.3f);
    EXPECT_EQ(range.ChangeRange(), 2);
    EXPECT_EQ(range.ChangeRange() + range.ChangeRange() + range.ChangeRange(), 4);
    EXPECT_FLOAT_EQ(range.now.x, 0.9f) << "the last bit is shorter than a step";

    float now = 0;
    int flag = 1;
    std::string way;
    for (int i = 0; i < 8; ++i) {
        FloatPlus::ClosedLoopInterval(0, 3, flag == 1 ? 1.0f : -1.0f, now, flag);
        way += Str(now);
    }
    EXPECT_EQ(way, "12211221");

    Scenode& node = Scenode::Create("node");
    StagelBehaviourRuntime::Instance().StartRoutine(Vector3Plus::Move({10, 0, 0}, node, 0.25f, 1, 0.5f));
    EXPECT_EQ(node.LocalPosition().x, 2.5f);
    for (int i = 0; i < 5; ++i) Engine::Step(0.1f);
    EXPECT_EQ(node.LocalPosition().x, 7.5f);
}

TEST_F(MathPlusTest, AddsTurnsAsNumbers) {
    EXPECT_EQ(QuaternionPlus::Add({1, 2, 3, 4}, {1, 1, 1, 1}), (Quat{2, 3, 4, 0}));
    const Quat sum = QuaternionPlus::AddTwo({0.5f, 0, 0, 0.75f}, {0.7f, 0, 0, 0.5f});
    EXPECT_NEAR(sum.x, 0.2f, 1e-6f);
    EXPECT_NEAR(sum.w, 0.25f, 1e-6f);
    Engine::Step(0.02f);
    EXPECT_FLOAT_EQ(TimePlus::GetRange(500).c, 0.04f);
}
