#pragma once
#include "client/app/Singleton.h"
#include "client/events/Callbacks.h"
#include "engine/object/Clock.h"
#include "engine/object/LiveList.h"

/// Actions that run one after the other. What one of them throws is logged, and the next one runs.
class SupportActions {
public:
    void Add(CallBack<> action) { m_actions.Add(std::move(action)); }
    /// The one added first, when it stands there several times.
    void Remove(const CallBack<>& action);
    void Run();

private:
    LiveList<CallBack<>> m_actions;
};

/// Runs actions every frame for code that is no component. An action that fails doesn't stop the others.
class SupportBehavior : public StagelSingleton<SupportBehavior> {
public:
    SupportActions m_onUpdate, m_onFixedUpdate, m_onLateUpdate;
    /// Once, in the first fixed step after so many seconds.
    void AddCbAfter(float s, CallBack<> cb) { m_cbs.Add({std::move(cb), Clock::Time() + s}); }

private:
    struct SupportTask {
        CallBack<> m_cb;
        double due; // on the game's clock
    };
    void OnFrame() override { m_onUpdate.Run(); }
    void OnLateFrame() override { m_onLateUpdate.Run(); }
    void OnFixedFrame() override;

    LiveList<SupportTask> m_cbs;
};
