#include "client/time/DelayManager.h"
#include "tests/client/ClientTest.h"

namespace {
class DelayManagerTest : public ClientTest {
protected:
    CallBack<> Mark(char mark) {
        return [this, mark] { calls += mark; };
    }
    /// The calls of the next frames, parted by spaces.
    std::string Frames(int count, float seconds) {
        calls.clear();
        while (count-- > 0) {
            Engine::Step(seconds);
            if (count > 0) calls += ' ';
        }
        return calls;
    }

    std::string calls;
};
}

TEST_F(DelayManagerTest, CallsOnceWhenTheTimeHasCome) {
    DelayManager::Call(0, Mark('0'));
    DelayManager::Call(-1, Mark('-'));
    EXPECT_EQ(calls, "0-");
    DelayManager::Call(0.5f, Mark('a'));
    DelayManager::Call(0.5f, Mark('b'));
    DelayManager::Call(UnscaledSeconds(0.25f), Mark('u'));
    EXPECT_EQ(Frames(3, 0.25f), "u ba ") << "the newest first";
    Clock::SetScale(0);
    DelayManager::Call(0.25f, Mark('s'));
    DelayManager::Call(UnscaledSeconds(0.25f), Mark('u'));
    EXPECT_EQ(Frames(2, 0.25f), "u ");
}

TEST_F(DelayManagerTest, TagsPauseAndCancel) {
    DelayManager::Stop("a"); // nothing waits under it: no effect
    DelayManager::Call("a", 1, Mark('a'));
    DelayManager::Call("b", 1, Mark('b'));
    DelayManager::Call(1, Mark('c'));
    DelayManager::Stop("a");
    EXPECT_EQ(Frames(2, 1), "cb ");
    DelayManager::Cancel("a");
    DelayManager::Call("a", 1, Mark('A'));
    EXPECT_EQ(Frames(2, 1), " ") << "a cancelled tag stays paused";
    DelayManager::Run("a");
    EXPECT_EQ(Frames(2, 1), "A ");
}

TEST_F(DelayManagerTest, CallsMayChangeTheList) {
    const Quiet quiet;
    DelayManager::Call("x", 1, Mark('x'));
    DelayManager::Call(1, [&] {
        Mark('1')();
        DelayManager::Call(1, Mark('n'));
        DelayManager::Cancel("x");
        throw std::runtime_error("no");
    });
    EXPECT_EQ(Frames(3, 1), "1 n ");
    EXPECT_EQ(quiet.Lines().size(), 1u);
    DelayManager::Call(1, Mark('c'));
    DelayManager::Clear();
    EXPECT_EQ(Frames(2, 1), " ");
}
