#include "client/time/Timer.h"
#include "client/app/ApplicationManager.h"
#include "client/values/Fill.h"
#include "client/values/TimeText.h"
#include "engine/device/WallClock.h"
#include "engine/object/Clock.h"
#include "engine/object/Guard.h"
#include "engine/object/LiveList.h"
#include "engine/object/Service.h"
#include "engine/text/Text.h"

namespace {
struct State {
    LiveList<TimerEvent> timers;
    LiveList<MailTimerEvent> mailTimers;
    Ref<TimerEvent> test;
    int lastName = 0;
};

TimerEvent* Find(std::string_view name) {
    return Service<State>().timers.Find([&](const TimerEvent& timer) { return timer.m_timerName == name; });
}

struct Age {
    int64_t minutes;
    const char* text;
};
constexpr Age Ages[] = {{24 * 60, "{0}天前"}, {60, "{0}小时前"}, {1, "{0}分钟前"}, {0, "刚刚"}};
}

void Timer::Init() { ApplicationManager::s_OnApplicationUpdate.Add(&Timer::Step); }

Ref<TimerEvent> Timer::AddTimer(Seconds spaceTime, CallBack<> callBack, int callBackCount, std::string timerName) {
    State& state = Service<State>();
    TimerEvent timer;
    timer.m_timerName = timerName.empty() ? Str(++state.lastName) : std::move(timerName);
    timer.m_timerSpace = spaceTime;
    timer.m_repeatCount = callBackCount;
    timer.m_callBack = std::move(callBack);
    return state.timers.Add(std::move(timer));
}

void Timer::CountDownTimerByText(Ref<Text> text, Seconds spaceTime, CallBack<> callBack, int callBackCount,
                                 std::string timerName) {
    AddTimer(spaceTime, std::move(callBack), callBackCount, std::move(timerName))->text = std::move(text);
}

void Timer::Step() {
    State& state = Service<State>();
    state.timers.Each(
        [&](TimerEvent& timer) {
            const bool goesOn = timer.Step();
            if (state.test.Get() == &timer)
                Log::Info("Test ", timer.m_timerName, " ", timer.m_currentTimer, " ", goesOn, " isDone ", !goesOn);
            if (!goesOn) state.timers.Remove(timer);
        },
        LiveList<TimerEvent>::Newcomers::JoinIn);
    state.mailTimers.Each([](MailTimerEvent& timer) { timer.Step(); });
}

bool TimerEvent::Step() {
    if (!m_callBack.IsLive()) return false;
    m_currentTimer += m_timerSpace.unscaled ? Clock::UnscaledDelta() : Clock::Delta();
    const auto left = static_cast<float>(m_timerSpace.seconds - m_currentTimer);
    if (text) text->SetText(ClockText(static_cast<int64_t>(std::max(left, 0.0f))));
    if (m_currentTimer < m_timerSpace.seconds) return true;

    Call();
    if (m_repeatCount > 0) ++m_currentRepeat;
    if (m_repeatCount == m_currentRepeat) return false;
    m_currentTimer = 0;
    return true;
}

void TimerEvent::Call() {
    if (Timer::Test().Get() == this) Log::Info("CallBackTimer ", !m_callBack);
    // Taken out for the call: a callback that destroys its own timer "with callback" would otherwise call itself for
    // ever.
    const CallBack<> callBack = std::exchange(m_callBack, nullptr);
    Guard(Str("timer ", m_timerName), callBack);
    if (!m_callBack) m_callBack = callBack;
}

void TimerEvent::ResetTimer() {
    m_currentTimer = 0;
    m_currentRepeat = 0;
}

bool Timer::GetIsExistTimer(std::string_view timerName) { return Find(timerName); }

Ref<TimerEvent> Timer::GetTimer(std::string_view timerName) {
    if (TimerEvent* timer = Find(timerName)) return timer;
    throw std::runtime_error(Str("Get Timer  Exception not find ->", timerName, "<-"));
}

template<class Which> void Timer::Destroy(Which which, bool isCallBack) {
    LiveList<TimerEvent>& timers = Service<State>().timers;
    timers.Each([&](TimerEvent& timer) {
        if (!which(timer)) return;
        timers.Remove(timer);
        if (isCallBack) timer.Call();
    });
}

void Timer::DestroyTimer(Ref<TimerEvent> timer, bool isCallBack) {
    if (!timer) return Log::Error("Timer DestroyTimer error: dont exist timer ", TypeName<TimerEvent>());
    Destroy([wanted = timer.Get()](const TimerEvent& other) { return &other == wanted; }, isCallBack);
}

void Timer::DestroyTimer(std::string_view timerName, bool isCallBack) {
    Destroy([name = std::string(timerName)](const TimerEvent& timer) { return timer.m_timerName == name; }, isCallBack);
}

void Timer::DestroyAllTimer(bool isCallBack) {
    const auto any = [](const TimerEvent&) { return true; };
    Destroy(any, isCallBack);
    Destroy(any, false); // what those calls have added
}

void Timer::ResetTimer(Ref<TimerEvent> timer) {
    if (!timer) return Log::Error("Timer ResetTimer error: dont exist timer ", TypeName<TimerEvent>());
    timer->ResetTimer();
}

void Timer::ResetTimer(std::string_view timerName) {
    Service<State>().timers.Each([&](TimerEvent& timer) {
        if (timer.m_timerName == timerName) timer.ResetTimer();
    });
}

Ref<TimerEvent>& Timer::Test() { return Service<State>().test; }

Ref<MailTimerEvent> Timer::AddMailTimer(int64_t createTime, MailTimerEvent::Translate translate) {
    MailTimerEvent timer;
    timer.m_createTime = createTime;
    timer.m_translate = translate;
    return Service<State>().mailTimers.Add(std::move(timer));
}

void Timer::DestroyMailTimer(Ref<MailTimerEvent> timer) {
    if (!timer || !Service<State>().mailTimers.Remove(*timer))
        Log::Error("Timer DestroyTimer error: dont exist timer ", TypeName<MailTimerEvent>());
}

void MailTimerEvent::Step() {
    if (!text || !text->Node().IsActive()) return;
    const int64_t now = WallClock::Milliseconds(), minutes = (now - std::clamp<int64_t>(m_createTime, 0, now)) / 60000;
    const Age& age = *std::ranges::find_if(Ages, [&](const Age& age) { return minutes >= age.minutes; });
    text->SetText(Fill(m_translate ? m_translate(age.text) : age.text, minutes / std::max<int64_t>(age.minutes, 1)));
}
