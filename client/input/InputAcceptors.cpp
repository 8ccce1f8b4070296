#include "client/input/InputAcceptors.h"
#include "engine/object/Clock.h"

COMPONENT(LongPressAcceptor)
COMPONENT(DragAcceptor)

void LongPressAcceptor::OnPointer(const PointerEvent& event) {
    m_isPress = event.act == PointerAct::Down;
    m_isDispatch = false;
    m_timer = 0;
    OnLongPress(m_isPress ? InputUIEventType::PressDown : InputUIEventType::PressUp);
}

void LongPressAcceptor::OnFrame() {
    if (!m_isPress || m_isDispatch) return;
    m_timer += Clock::Delta();
    if (m_timer <= LongPressTime) return;
    m_isDispatch = true;
    OnLongPress(InputUIEventType::LongPress);
}

void DragAcceptor::OnPointer(const PointerEvent& event) {
    if (event.act == PointerAct::BeginDrag)
        m_OnBeginDrag(event);
    else if (event.act == PointerAct::Drag)
        m_OnDrag(event);
    else
        m_OnEndDrag(event);
}
