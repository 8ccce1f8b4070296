/*
 * Sends events keyed by enum value, by text and by argument type, and reads from one string which
 * handlers ran and in what order. Lasting handlers run first in the order they were added, then
 * those for use once. A handler that throws is logged and the rest still run. Several tests change
 * the handlers in the middle of a dispatch, which fixes what such a change does to the round under
 * way.
 */
#include "client/events/GlobalEvent.h"
#include "tests/client/ClientTest.h"

namespace {
enum class Weather { Rain, Snow };
enum class Mood { Calm, Wild };
DESCRIBE_ENUM(Weather, Rain, Snow)

struct Answer {
    std::string text;
};

class GlobalEventTest : public ClientTest {
protected:
    EventHandle Mark(char mark) {
        return [this, mark] { heard += mark; };
    }
    // Leaves its mark before it throws, so the string shows that it was reached.
    EventHandle Fail(char mark) {
        return [this, mark] {
            heard += mark;
            throw std::runtime_error("no");
        };
    }

    std::string heard;
    const Quiet quiet;
};
}

TEST_F(GlobalEventTest, ReachesHandlersByEnumValue) {
    // Kept in variables because removal and the check for duplicates need the same handle again.
    const EventHandle twice = Mark('2'), once = Mark('o');
    GlobalEvent::AddEvent(Weather::Snow, twice);
    GlobalEvent::AddEvent(Weather::Snow, twice);
    GlobalEvent::AddEvent(Weather::Snow, Fail('f'));
    GlobalEvent::AddEvent(Weather::Snow, Mark('x'));
    GlobalEvent::AddEvent(Weather::Snow, Fail('F'), true);
    GlobalEvent::AddEvent(Weather::Snow, once, true);
    // A lasting handler may be added twice and then runs twice, but a second use-once entry of the
    // same handle is refused with a log line.
    GlobalEvent::AddEvent(Weather::Snow, once, true);
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>{"already existing EventType: Snow handle: EventHandle"});
    // Wild and Snow are both 1, yet nothing is heard, because the enum type belongs to the key.
    GlobalEvent::DispatchEvent(Mood::Wild); // the same number
    GlobalEvent::DispatchEvent(Weather::Snow);
    EXPECT_EQ(std::exchange(heard, ""), "22fxFo");
    EXPECT_EQ(quiet.Lines().back(), "Snow: no");
    // Takes away one of the two entries, so a single 2 is left; F and o were used up by the first
    // dispatch.
    GlobalEvent::RemoveEvent(Weather::Snow, twice);
    GlobalEvent::DispatchEvent(Weather::Snow);
    EXPECT_EQ(std::exchange(heard, ""), "2fx");
    GlobalEvent::RemoveEvent(Weather::Snow);
    GlobalEvent::DispatchEvent(Weather::Snow);
    EXPECT_EQ(heard, "");
}

TEST_F(GlobalEventTest, ReachesHandlersByText) {
    GlobalEvent::AddEvent("code", Fail('f'));
    GlobalEvent::AddEvent("code", [&](const EventArgs& args) {
        heard += std::to_string(std::any_cast<int>(args.at(0)));
        // Added by a lasting handler, this still runs in the same dispatch, since the use-once
        // handlers have their turn afterwards.
        GlobalEvent::AddEvent("code", Mark('n'), true);
        GlobalEvent::RemoveEvent("other");
    });
    GlobalEvent::AddEvent("code", Mark('o'), true);
    GlobalEvent::DispatchEvent("code", {7});
    EXPECT_EQ(std::exchange(heard, ""), "f7on");
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>{"code: no"});
    GlobalEvent::DispatchEvent("code"); // without what the second one reads
    EXPECT_EQ(heard, "f");
    // One line from the first dispatch and two from the second, where args.at(0) throws before
    // anything is added to heard.
    EXPECT_EQ(quiet.Lines().size(), 3u);
}

TEST_F(GlobalEventTest, HandlersForUseOnceMaySendTheSameEvent) {
    GlobalEvent::AddEvent(
        Mood::Wild,
        [&] {
            heard += 'a';
            // The running handler is already off the list, so the inner dispatch finds only b and
            // the outer one does not call b again. Otherwise this would never end, or b would be
            // heard twice.
            GlobalEvent::DispatchEvent(Mood::Wild);
        },
        true);
    GlobalEvent::AddEvent(Mood::Wild, Mark('b'), true);
    GlobalEvent::DispatchEvent(Mood::Wild);
    EXPECT_EQ(heard, "ab");
}

TEST_F(GlobalEventTest, HandlersMayRemoveTheirKey) {
    GlobalEvent::AddEvent("key", [&] {
        heard += 'a';
        // Removing the key also stops handlers that have not had their turn, so b is not heard
        // even in this round.
        GlobalEvent::RemoveEvent("key");
    });
    GlobalEvent::AddEvent("key", Mark('b'));
    GlobalEvent::DispatchEvent("key");
    GlobalEvent::DispatchEvent("key");
    EXPECT_EQ(heard, "a");
}

TEST_F(GlobalEventTest, ReachesHandlersByType) {
    const auto hear = [&](const Answer& answer) { heard += answer.text; };
    std::function<void()> again = [&] {
        heard += 'o';
        // A use-once handler that adds itself again waits for the next dispatch and does not run
        // twice in this one.
        GlobalEvent::AddTypeEvent<Answer>(again, true);
    };
    GlobalEvent::AddTypeEvent<Answer>(hear);
    GlobalEvent::AddTypeEvent<Answer>(again, true);
    GlobalEvent::DispatchTypeEvent(Answer{"a"});
    GlobalEvent::DispatchTypeEvent(Answer{"b"});
    // With true only the use-once handlers go, so hear still receives the c.
    GlobalEvent::RemoveTypeEvent<Answer>(true);
    GlobalEvent::DispatchTypeEvent(Answer{"c"});
    EXPECT_EQ(heard, "aoboc");
}
