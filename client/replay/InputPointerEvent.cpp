#include "client/replay/InputPointerEvent.h"
#include "client/input/InputOperationEventProxy.h"
#include "engine/input/Pointers.h"

namespace {
const bool s_known = InputManager::AddClass<InputPointerEvent>();

void Report(const PointerInput& input) {
    const bool isHeld = std::ranges::any_of(Pointers::All(), &Pointer::isDown);
    if (input.kind == PointerInput::Move && !isHeld) return; // a mouse on its way
    const Vec2 screen = Camera::ScreenSize();
    InputPointerEvent inputEvent;
    inputEvent.m_kind = input.kind;
    inputEvent.m_place = {input.position.x / screen.x, input.position.y / screen.y};
    inputEvent.m_pointer = input.pointer;
    inputEvent.m_wheel = input.wheel;
    InputOperationEventProxy::DispatchInputOperationEvent(inputEvent, inputEvent.ClassName());
}
}

void InputPointerEvent::Record() {
    Pointers::AddFirst([](const PointerInput& input) {
        Report(input);
        return false;
    });
}

void InputPointerEvent::PlayBack() {
    Pointers::AddFirst([](const PointerInput&) { return true; });
    InputManager::AddListener<InputPointerEvent>([](const InputPointerEvent& inputEvent) {
        Pointers::Do({static_cast<PointerInput::Kind>(inputEvent.m_kind), inputEvent.m_place * Camera::ScreenSize(),
                      inputEvent.m_pointer, inputEvent.m_wheel});
    });
}
