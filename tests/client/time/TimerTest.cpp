#include "client/time/Timer.h"
#include "engine/device/WallClock.h"
#include "engine/text/Text.h"
#include "tests/client/ClientTest.h"

namespace {
class TimerTest : public ClientTest {
protected:
    TimerTest() { ApplicationManager::Start(ApplicationSettings{}); }

    /// Marks a call with the frame that it came in.
    CallBack<> Mark(char mark) {
        return [this, mark] { calls += mark + std::to_string(Clock::Frame() - m_start) + ' '; };
    }
    void Frames(int count, float seconds) {
        while (count-- > 0) Engine::Step(seconds);
    }

    std::string calls;

private:
    int64_t m_start = Clock::Frame();
};
}

TEST_F(TimerTest, CallsAsOftenAsAsked) {
    struct Case {
        int count;
        std::string calls;
    };
    for (const Case& c : {Case{0, "t3 "}, {1, "t3 "}, {2, "t3 t6 "}, {-1, "t3 t6 t9 "}}) {
        const Ref<TimerEvent> timer = Timer::AddTimer(1, nullptr, c.count);
        int64_t start = Clock::Frame();
        timer->m_callBack = [&] { calls += "t" + std::to_string(Clock::Frame() - start) + ' '; };
        Frames(9, 0.4f); // what a frame takes too long is lost each time
        EXPECT_EQ(std::exchange(calls, ""), c.calls) << c.count;
        EXPECT_EQ(static_cast<bool>(timer), c.count < 0);
    }
}

TEST_F(TimerTest, FollowsItsClock) {
    Clock::SetScale(0);
    Timer::DelayCallBack(1, Mark('s'));
    Timer::DelayCallBack(UnscaledSeconds(1), Mark('u'));
    Frames(2, 1);
    Clock::SetScale(1);
    Frames(1, 1);
    EXPECT_EQ(calls, "u1 s3 ");
}

TEST_F(TimerTest, CallsMayChangeTheList) {
    Ref<TimerEvent> first, second;
    first = Timer::CallBackOfIntervalTimer(1, [&] {
        Mark('a')();
        Timer::DestroyTimer(first, true); // whose last call does not begin again
        Timer::DestroyTimer(second);
    });
    second = Timer::CallBackOfIntervalTimer(1, Mark('b'));
    Timer::CallBackOfIntervalTimer(1, Mark('c'));
    std::function<void()> again = [&] { // would never let a frame end
        Mark('n')();
        Timer::DelayCallBack(0, again);
    };
    Timer::DelayCallBack(2, again);
    Frames(3, 1);
    EXPECT_EQ(calls, "a1 c1 c2 n2 n2 c3 n3 n3 ");
}

TEST_F(TimerTest, EndsWithItsOwner) {
    struct Owner : Tracked {};
    std::optional<Owner> owner(std::in_place);
    const Ref<TimerEvent> timer = Timer::CallBackOfIntervalTimer(1, {&*owner, Mark('a')});
    Frames(1, 1);
    owner.reset();
    Frames(1, 0.1f);
    EXPECT_EQ(calls, "a1 ");
    EXPECT_FALSE(timer);
}

TEST_F(TimerTest, IsKnownByName) {
    const Quiet quiet;
    Timer::AddTimer(1, Mark('a'), 0, "pay");
    Timer::AddTimer(1, Mark('b'), 0, "pay");
    Timer::AddTimer(1, Mark('c'));
    Frames(1, 0.6f);
    Timer::ResetTimer("pay");
    Frames(1, 0.6f);
    EXPECT_EQ(std::exchange(calls, ""), "c2 ");
    EXPECT_TRUE(Timer::GetIsExistTimer("pay"));
    Timer::DestroyTimer("pay", true);
    EXPECT_EQ(calls, "a2 b2 ");
    try {
        Timer::GetTimer("pay");
        FAIL();
    } catch (const std::exception& failure) {
        EXPECT_STREQ(failure.what(), "Get Timer  Exception not find ->pay<-");
    }
    Timer::DestroyTimer(Ref<TimerEvent>());
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>{"Timer DestroyTimer error: dont exist timer TimerEvent"});
}

TEST_F(TimerTest, WritesWhatIsLeft) {
    Text& text = Scenode::Create("time").Add<Text>();
    Timer::CountDownTimerByText(text, 25 * 3600 + 62);
    Frames(1, 1);
    EXPECT_EQ(text.GetText(), "01:01:01");
    Timer::DestroyAllTimer();
    Timer::CountDownTimerByText(text, 1);
    Frames(1, 2);
    EXPECT_EQ(text.GetText(), "00:00:00");
}

TEST_F(TimerTest, LongCountdownsKeepTime) {
    Text& text = Scenode::Create("day").Add<Text>();
    Timer::CountDownTimerByText(text, 24 * 3600);
    Frames(1, 80'000);
    Frames(6000, 1 / 60.0f);
    EXPECT_EQ(text.GetText(), "01:45:00");
}

TEST_F(TimerTest, WritesHowOldAMailIs) {
    Text& text = Scenode::Create("age").Add<Text>();
    const int64_t now = WallClock::Milliseconds();
    WallClock::Replace([now] { return WallClock::Time(std::chrono::milliseconds(now)); });
    struct Case {
        int64_t seconds;
        std::string text;
    };
    for (const Case& c :
         {Case{-5, "刚刚"}, {59, "刚刚"}, {60, "1分钟前"}, {2 * 3600 - 1, "1小时前"}, {25 * 3600, "1天前"}}) {
        const Ref<MailTimerEvent> timer = Timer::AddMailTimer(now - c.seconds * 1000);
        timer->text = text;
        Frames(1, 0.1f);
        EXPECT_EQ(text.GetText(), c.text);
        Timer::DestroyMailTimer(timer);
        EXPECT_FALSE(timer);
    }
    WallClock::Replace(nullptr);
}
