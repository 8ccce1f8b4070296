#include "client/time/SupportBehavior.h"
#include "engine/object/Guard.h"

void SupportActions::Remove(const CallBack<>& action) {
    if (const CallBack<>* found = m_actions.Find([&](const CallBack<>& other) { return other == action; }))
        m_actions.Remove(*found);
}

void SupportActions::Run() {
    m_actions.RemoveIf([](const CallBack<>& action) { return !action.IsLive(); });
    m_actions.Each([](const CallBack<>& action) { Guard("delayed call", action); });
}

void SupportBehavior::OnFixedFrame() {
    m_onFixedUpdate.Run();
    m_cbs.EachBackwards([this](SupportTask& task) {
        if (task.due > Clock::Time()) return;
        Guard("delayed call", task.m_cb);
        m_cbs.Remove(task);
    });
}
