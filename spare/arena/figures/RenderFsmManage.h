#pragma once
#include "game/battle/figures/RenderRole.h"
#include "spare/arena/behaviour/FSM.h"

/// What a figure is busy with, as its `aniState` says: a change of that leads on in the next tick.
class RenderFsmManage {
public:
    explicit RenderFsmManage(RenderRole& b);

    void Start() { m_isAIStart = true; }
    /// Nothing until it is started.
    void Tick();
    /// At once, whatever the conditions say. What it doesn't know is idling.
    void ChangeState(RoleState s);

    const Behavior::FSM& Machine() const { return m_fsm; }

private:
    void To(RoleState target, std::initializer_list<const char*> sources);
    void UpdateData();

    Behavior::FSM m_fsm;
    Ref<RenderRole> m_player;
    bool m_isAIStart = false;
};
