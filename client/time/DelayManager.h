#pragma once
#include "client/events/Callbacks.h"
#include "engine/object/Component.h"
#include "engine/object/LiveList.h"
#include <set>

/// Calls that wait for their moment on one clock. A tag may be paused, whether it has calls or not.
class StagelBehaviorSimTimer {
public:
    void Invoke(std::string tag, CallBack<> cb, float time) { m_list.Add({std::move(tag), time, std::move(cb)}); }
    void StopAll(std::string_view tag);
    void RunAll(std::string_view tag);
    void RemoveAll(std::string_view tag);
    void Clear() { m_list.Clear(); }
    size_t Count() const { return m_list.Size(); }
    void Update(float dt);

private:
    struct TimerData {
        std::string tag;
        float time;
        CallBack<> cb;
    };
    LiveList<TimerData> m_list;
    std::set<std::string, std::less<>> m_stopped;
};

/// Does something later, once. Calls that share a tag can be paused, resumed and dropped together.
///
///     DelayManager::Call(0.5f, [] { … });
///     DelayManager::Call("typing", UnscaledSeconds(0.05f), [] { … });
///     DelayManager::Cancel("typing");
class DelayManager : public Component {
public:
    /// Inside this call if there is nothing to wait for. Calls that fall due in one frame run newest first.
    static void Call(std::string tag, Seconds delayTime, CallBack<> func);
    static void Call(Seconds delayTime, CallBack<> func) { Call({}, delayTime, std::move(func)); }

    /// Pauses what waits under the tag, and what comes under it before `Run`. Without waiting calls nothing is paused.
    static void Stop(std::string_view tag = {});
    static void Run(std::string_view tag = {});
    /// Drops the calls; a paused tag stays paused.
    static void Cancel(std::string_view tag = {});
    static void Clear();

private:
    static DelayManager& GetInstance();
    void OnFrame() override;

    StagelBehaviorSimTimer m_normalTimer, m_unscaledTimer;
};
