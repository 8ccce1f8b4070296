/*
 * Builds a figure's state machine and keeps its parameters in step with the figure's `aniState`.
 * Every parameter receives the same code, and each condition compares its own with the code of one
 * state, so the conditions for the present code hold. `ChangeState` goes round the conditions.
 */
#include "spare/arena/figures/RenderFsmManage.h"
#include "spare/arena/behaviour/RoleStates.h"

using namespace Behavior;

namespace {
struct Kind {
    RoleState code;
    const char *state, *param; // the parameter leads to the state when it holds the code
    bool isToldToRole;         // also when the state is changed by hand
};
constexpr Kind Kinds[] = {{RoleState::OP_IDLE, "Idle", "P_IS_ROLE_IDLE", false},
                          {RoleState::OP_ATTACK_1, "Attack_1", "P_IS_ROLE_ATTACK_1", false},
                          {RoleState::OP_ATTACK_2, "Attack_2", "P_IS_ROLE_ATTACK_2", false},
                          {RoleState::OP_ATTACK_3, "Attack_3", "P_IS_ROLE_ATTACK_3", false},
                          {RoleState::OP_HURT, "Hurt", "P_IS_ROLE_HURT", true},
                          {RoleState::OP_DIE, "Die", "P_IS_ROLE_DIE", true},
                          {RoleState::OP_BORN, "Born", "P_IS_ROLE_BORN", true}};
}

RenderFsmManage::RenderFsmManage(RenderRole& b) : m_fsm(Str(b.Hud().Uuid)), m_player(b) {
    // `PlayerState` asks for this very name and a `Ref<RenderRole>`; both must stay in step.
    m_fsm.blackboard.AddData("player", m_player);
    m_fsm.AddState(std::make_shared<Attack_1>("Attack_1"));
    m_fsm.AddState(std::make_shared<Attack_2>("Attack_2"));
    m_fsm.AddState(std::make_shared<Attack_3>("Attack_3"));
    m_fsm.AddState(std::make_shared<Hurt>("Hurt"));
    m_fsm.AddState(std::make_shared<Born>("Born"));
    m_fsm.AddState(std::make_shared<Idle>("Idle"));
    m_fsm.AddState(std::make_shared<Die>("Die"));
    m_fsm.AddState(std::make_shared<Newbie>("Newbie"));
    // The cast matters: `Condition::Check` takes the value of an `OP_INT` parameter with
    // `std::get<int>`.
    for (const Kind& kind : Kinds) m_fsm.AddParam(kind.param, ParamType::OP_INT)->Value = static_cast<int>(kind.code);

    // The states must be there before ways are made between them. None leads to `Born`, which is
    // reached through `ChangeState`.
    To(RoleState::OP_IDLE, {"Attack_1", "Attack_2", "Attack_3", "Hurt", "Die", "Born"});
    To(RoleState::OP_ATTACK_1, {"Idle"});
    To(RoleState::OP_ATTACK_2, {"Idle"});
    To(RoleState::OP_ATTACK_3, {"Idle"});
    To(RoleState::OP_HURT, {"Idle"});
    To(RoleState::OP_DIE, {"Idle", "Hurt"});
    m_fsm.SetCurState("Idle");
    // `Idle` thus also works before the present state in each update, so its ways out may be taken
    // from other states.
    m_fsm.anyState = m_fsm.curState;
}

void RenderFsmManage::To(RoleState target, std::initializer_list<const char*> sources) {
    // The target must be in `Kinds`, as the result is used unchecked. One condition object is
    // shared by all the sources.
    const Kind& kind = *std::ranges::find(Kinds, target, &Kind::code);
    const auto isCode = std::make_shared<Condition>(kind.param, static_cast<int>(target), ConditionType::OP_EQUALS);
    for (const char* source : sources) m_fsm.TransitionTo(source, kind.state, {isCode});
}

void RenderFsmManage::Tick() {
    if (!m_player || !m_isAIStart) return;
    // The machine runs on the codes of the last tick; a new `aniState` is copied afterwards and
    // counts in the next one.
    m_fsm.Update();
    UpdateData();
}

void RenderFsmManage::UpdateData() {
    for (const Kind& kind : Kinds) m_fsm.SetParamValue(kind.param, static_cast<int>(m_player->aniState));
}

void RenderFsmManage::ChangeState(RoleState s) {
    const auto* kind = std::ranges::find(Kinds, s, &Kind::code);
    const bool isKnown = kind != std::end(Kinds);
    m_fsm.SetCurState(isKnown ? kind->state : "Idle");
    // Hurt, Die and Born are written back to the figure, and an unknown state as `OP_IDLE`. For
    // `OP_ATTACK_1` its `aniState` stays, and the next `UpdateData` copies that old code.
    if (m_player && (!isKnown || kind->isToldToRole)) m_player->aniState = isKnown ? s : RoleState::OP_IDLE;
}
