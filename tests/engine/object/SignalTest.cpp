#include "engine/object/Signal.h"
#include "engine/object/LiveList.h"
#include <chrono>
#include <gtest/gtest.h>

namespace {
struct Listener : Tracked {
    std::string& heard;
    char mark;
    Listener(std::string& heard, char mark) : heard(heard), mark(mark) {}
    void Hear(int n) { heard += mark + std::to_string(n); }
};
}

TEST(Signal, KnowsHandlersByObjectAndFunction) {
    std::string heard;
    Listener a(heard, 'a'), b(heard, 'b');
    Signal<int> signal;
    signal.Add(a, &Listener::Hear);
    signal.Add(b, &Listener::Hear);
    signal.Add(a, &Listener::Hear);
    signal(1);
    EXPECT_EQ(std::exchange(heard, ""), "a1b1a1");
    EXPECT_TRUE(signal.Remove(a, &Listener::Hear)) << "takes out the last one only";
    signal(2);
    EXPECT_EQ(std::exchange(heard, ""), "a2b2");
    {
        Listener brief(heard, 'c');
        signal.Add(brief, &Listener::Hear);
    }
    signal(3);
    EXPECT_EQ(heard, "a3b3") << "a handler ends with its owner";
}

TEST(Signal, HandlersMayChangeTheListUnderWay) {
    std::string heard;
    Signal<> signal;
    SignalToken first = 0, second = 0;
    first = signal.Add([&] {
        heard += '1';
        signal.Remove(first);
        signal.Remove(second);
        signal.Add([&] { heard += '3'; });
    });
    second = signal.Add([&] { heard += '2'; });
    signal();
    EXPECT_EQ(heard, "12") << "the list is fixed when the call begins";
    signal();
    EXPECT_EQ(heard, "123");
}

TEST(LiveList, SurvivesWhatItsEntriesDo) {
    LiveList<int> list;
    for (int i = 0; i < 5; ++i) list.Add(i);
    std::string seen;
    const auto walk = [&](int value) {
        seen += std::to_string(value);
        if (value == 1) {
            list.RemoveIf([](int v) { return v == 1 || v == 2; });
            list.Add(7);
        }
    };
    list.Each(walk);
    EXPECT_EQ(std::exchange(seen, ""), "0134");
    list.Each(walk, LiveList<int>::Newcomers::JoinIn);
    EXPECT_EQ(seen, "0347");
    EXPECT_EQ(list.Size(), 4u);
}

TEST(LiveList, AllMayEndInOneWalk) {
    constexpr int count = 100000;
    LiveList<int> list;
    for (int i = 0; i < count; ++i) list.Add(i);
    const auto start = std::chrono::steady_clock::now();
    list.Each([&](const int& entry) { EXPECT_TRUE(list.Remove(entry)); });
    EXPECT_TRUE(list.Empty());
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(2)) << "not the square of their number";
}
