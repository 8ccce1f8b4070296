#pragma once
#include "client/events/Callbacks.h"
#include "engine/object/Routine.h"

class Text;

/// A running timer. Handles to it test as none once it has made its last call.
struct TimerEvent : Tracked {
    std::string m_timerName;
    Seconds m_timerSpace = 0;
    int m_repeatCount = 0;   // below 0: for ever
    int m_currentRepeat = 0; // counts only towards a repeat count above 0
    double m_currentTimer = 0;
    CallBack<> m_callBack;
    Ref<Text> text; // shows what is left as hours:minutes:seconds

    void ResetTimer();

private:
    friend class Timer;
    bool Step(); // whether it goes on
    void Call();
};

/// Says how old a mail is, as soon as it is given a text to write to.
struct MailTimerEvent : Tracked {
    using Translate = std::string (*)(std::string_view);

    int64_t m_createTime = 0; // milliseconds since the start of 1970
    Translate m_translate = nullptr;
    Ref<Text> text;

private:
    friend class Timer;
    void Step();
};

/// Calls something after a while, once or again and again.
///
///     Timer::DelayCallBack(UnscaledSeconds(30), [] { … });
///     m_clock = Timer::CallBackOfIntervalTimer(1, [] { … });
///     m_clock->text = Root().time_txt;
class Timer {
public:
    static void Init();

    /// A count of 0 calls once, one below 0 for ever. Without a name it gets one of its own.
    static Ref<TimerEvent> AddTimer(Seconds spaceTime, CallBack<> callBack, int callBackCount = 0,
                                    std::string timerName = {});
    static Ref<TimerEvent> DelayCallBack(Seconds delayTime, CallBack<> callBack) {
        return AddTimer(delayTime, std::move(callBack));
    }
    static Ref<TimerEvent> CallBackOfIntervalTimer(Seconds spaceTime, CallBack<> callBack, int callBackCount = -1,
                                                   std::string timerName = {}) {
        return AddTimer(spaceTime, std::move(callBack), callBackCount, std::move(timerName));
    }
    static void CountDownTimerByText(Ref<Text> text, Seconds spaceTime, CallBack<> callBack = {}, int callBackCount = 0,
                                     std::string timerName = {});

    static bool GetIsExistTimer(std::string_view timerName);
    /// Throws when there is none of that name.
    static Ref<TimerEvent> GetTimer(std::string_view timerName);

    /// `isCallBack` makes the call that it was waiting for. A timer that has ended already is an error in the log.
    static void DestroyTimer(Ref<TimerEvent> timer, bool isCallBack = false);
    static void DestroyTimer(std::string_view timerName, bool isCallBack = false);
    static void DestroyAllTimer(bool isCallBack = false);
    /// Starts it anew, with all its calls.
    static void ResetTimer(Ref<TimerEvent> timer);
    static void ResetTimer(std::string_view timerName);

    /// Its words are in simplified Chinese unless `translate` translates them.
    static Ref<MailTimerEvent> AddMailTimer(int64_t createTime, MailTimerEvent::Translate translate = nullptr);
    static void DestroyMailTimer(Ref<MailTimerEvent> timer);

    /// A timer that a developer watches: the log tells how it goes, frame by frame.
    static Ref<TimerEvent>& Test();

private:
    static void Step();
    template<class Which> static void Destroy(Which which, bool isCallBack);
};
