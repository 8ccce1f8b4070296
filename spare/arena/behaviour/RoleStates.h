/*
 * Defines the states that a figure's machine moves between; they differ in when they fetch the
 * figure from the blackboard. Those built on `PlayerState` fetch it at each entry unless they
 * override that. The machine's owner must have stored it before a state is entered or first
 * updated.
 */
#pragma once
#include "spare/arena/behaviour/FSM.h"

class RenderRole;

// The states of a figure on the battlefield.

namespace Behavior {
struct AnyState : State {
    using State::State;
};
struct Newbie : State {
    using State::State;
};

/// Finds its figure on the machine's blackboard, as "player".
class PlayerState : public State {
public:
    using State::State;
    void EnterState(FSM& fsm) override { TakePlayer(fsm); }

protected:
    void TakePlayer(const FSM& fsm) { m_playerRender = fsm.blackboard.GetData<Ref<RenderRole>>("player"); }

    Ref<RenderRole> m_playerRender;
};
struct Attack_1 : PlayerState {
    using PlayerState::PlayerState;
};
struct Attack_2 : PlayerState {
    using PlayerState::PlayerState;
};
struct Attack_3 : PlayerState {
    using PlayerState::PlayerState;
    // Fetched once and kept: later entries don't look at the blackboard again.
    void Init(FSM& fsm) override { TakePlayer(fsm); }
    void EnterState(FSM&) override {}
};
struct Born : PlayerState {
    using PlayerState::PlayerState;
};
struct Hurt : PlayerState {
    using PlayerState::PlayerState;
};
struct Die : PlayerState {
    using PlayerState::PlayerState;
};
struct Idle : PlayerState {
    using PlayerState::PlayerState;
    // Fetched again on the way out, besides at the entry that it inherits.
    void LeaveState(FSM& fsm) override { TakePlayer(fsm); }
};
struct Sleep : Idle {
    using Idle::Idle;
};
}
