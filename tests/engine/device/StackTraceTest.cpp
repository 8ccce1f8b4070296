#include "engine/device/StackTrace.h"
#include "tests/engine/EngineTest.h"
#include <future>
#include <stdexcept>

namespace {
struct Traces {
    std::vector<StackTrace> all;
    int subscription = Log::Subscribe([this](const LogLine& line) { all.push_back(StackTrace::Of(line)); });
    ~Traces() { Log::Unsubscribe(subscription); }
    const std::string& operator[](size_t line) const { return all.at(line).ToString(); }
};

int Third(const std::vector<int>& numbers) { return numbers.at(2); }
constexpr std::string_view ThirdStands = "Third (tests/engine/device/StackTraceTest.cpp:14)";

TEST(StackTraceTest, FailuresTellWhereTheyWereThrownAndWhereSaid) {
    const Quiet quiet;
    const Traces traces;
    Log::Info("fine");
    Log::Warning("nearly");
    Log::Error("broken");
    const int errorStands = __LINE__ - 1;
    Guard("outer", [] {
        try {
            Third({1, 2});
        } catch (const std::exception&) {
            Guard("inner", [] { throw std::runtime_error("another"); });
            throw;
        }
    });
    const int outerStands = __LINE__ - 1;

    Guard("waiting", [] { std::async(std::launch::async, [] { return Third({}); }).get(); });

    const auto startsAt = [](const std::string& trace, int line) {
        return trace.find(Str(" (tests/engine/device/StackTraceTest.cpp:", line, ")")) == trace.find(" (");
    };
    ASSERT_EQ(traces.all.size(), 6u);
    EXPECT_EQ(traces[0] + traces[1], "");
    EXPECT_TRUE(startsAt(traces[2], errorStands)) << traces[2];
    EXPECT_TRUE(startsAt(traces[3], outerStands - 3)) << traces[3];
    EXPECT_TRUE(traces[4].starts_with(ThirdStands)) << traces[4];
    EXPECT_NE(traces[4].find("\ncaught by Guard (engine/object/Guard.h:"), traces[4].npos) << traces[4];
    EXPECT_NE(traces[4].find(Str("StackTraceTest.cpp:", outerStands - 7, ")")), traces[4].npos) << traces[4];
    EXPECT_TRUE(traces[5].starts_with(ThirdStands)) << "thrown in another thread: " << traces[5];
}
}
