#include "spare/toolbox/scene/EventFactory.h"
#include "tests/client/ClientTest.h"

using EventFactoryTest = ClientTest;

TEST_F(EventFactoryTest, SectorsGoOverTheirStart) {
    EventFactory::ViewScanRange view{.m_fScanRangeStep = 60, .m_fRadius = 10, .m_fCircleRadius = 1};
    struct Case {
        float direction;
        Vec2 target;
        bool seen;
    };
    for (const Case& c : {Case{90, {5, 0}, true},
                          {90, {-5, 0}, false},
                          {90, {-0.5f, 0}, true},
                          {90, {11, 0}, false},
                          {0, {-1, -5}, true},
                          {0, {1, -5}, true},
                          {350, {1, -5}, true},
                          {350, {5, -5}, false},
                          {180, {0, 5}, true}})
        EXPECT_EQ(view.ObjScan({2, 3}, c.target + Vec2{2, 3}, c.direction), c.seen) << c.direction << " " << c.target.x;
}

TEST_F(EventFactoryTest, KeysComeBack) {
    auto& ticks = EventFactory::TickManage::Instance();
    EXPECT_EQ(ticks.CreateKey(), 1u);
    EXPECT_EQ(ticks.CreateKey(), 2u);
    ticks.RemoveTickPackage(1);
    ticks.RemoveTickPackage(1);
    EXPECT_EQ(ticks.CreateKey(), 1u);
    EXPECT_EQ(ticks.CreateKey(), 3u);
}

TEST_F(EventFactoryTest, TakesOutWhatIsEnclosed) {
    using Texts = std::vector<std::string>;
    EXPECT_EQ(StringExtends::SplitExtend("a[x]b[y]c[z", "[", "]"), (Texts{"x", "y"}));
    EXPECT_EQ(StringExtends::SplitExtend("a]b]", "", "]"), (Texts{"a", "b"}));
    EXPECT_EQ(StringExtends::SplitExtend("abc", "", ""), Texts());
}
