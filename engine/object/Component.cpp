#include "engine/object/Component.h"
#include "engine/object/HookLists.h"
#include "engine/object/Routines.h"
#include "engine/object/Scenode.h"

Component::~Component() = default;

void Component::SetEnabled(bool enabled) {
    if (m_enabled == enabled) return;
    m_enabled = enabled;
    if (m_node && m_created) {
        UpdateAwake();
        m_node->Touch();
    }
}

void Component::UpdateAwake() {
    const bool awake = m_created && m_enabled && m_node->IsActive() && !IsEnding();
    if (awake != m_awake) {
        m_awake = awake;
        if (awake) {
            HookLists::Enter(*this);
            CallHook(*this, &Component::OnEnable, "OnEnable");
        } else {
            HookLists::Leave(*this);
            CallHook(*this, &Component::OnDisable, "OnDisable");
        }
    }
    if (m_hasRoutines && (!m_node->IsActive() || IsEnding())) StopRoutines();
}

void Component::Destroy() {
    if (!IsEnding()) m_node->RemoveComponent(*this);
}

RunningRoutine Component::StartRoutine(Routine routine) {
    if (!m_node->IsActive() || IsEnding())
        throw std::runtime_error(Str("a routine can't start on ", m_node->Name(), ": it is not active"));
    m_hasRoutines = true;
    return Routines::Start(*this, std::move(routine));
}

void Component::StopRoutines() {
    m_hasRoutines = false;
    Routines::StopAll(*this);
}

void Component::Touch() { m_node->Touch(); }
