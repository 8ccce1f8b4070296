#pragma once
#include "game/battle/figures/RenderRole.h"
#include "spare/arena/behaviour/FSM.h"

/// The state machine of a figure. It follows the figure's `aniState` in the next tick.
class RenderFsmManage {
public:
    explicit RenderFsmManage(RenderRole& b);

    void Start() { m_isAIStart = true; }
    /// Nothing until it is started.
    void Tick();
    /// Changes the state at once, whatever the conditions say. For an unknown one it is `Idle`.
    void ChangeState(RoleState s);

    const Behavior::FSM& Machine() const { return m_fsm; }

private:
    void To(RoleState target, std::initializer_list<const char*> sources);
    void UpdateData();

    Behavior::FSM m_fsm;
    Ref<RenderRole> m_player;
    bool m_isAIStart = false;
};
