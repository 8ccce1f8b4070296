#include "engine/input/Pointers.h"
#include "engine/object/Engine.h"
#include "engine/object/Guard.h"
#include "engine/object/Service.h"

namespace {
constexpr float TapsWithin = 0.35f; // seconds between presses that count together

/// How many pixels a press may move before it is a drag: the same distance on every screen.
float DragStart() { return 10 * Camera::ScreenSize().y / 1080; }

/// What one pointer is about to do.
struct Press {
    Pointer pointer;
    Hit hit; // the topmost object under it
    Ref<Camera> pressCamera;
    std::vector<Ref<Scenode>> inside; // objects that it has entered
    Ref<Scenode> pressed, clicked, dragged;
    bool isDragging = false;
    double since = -10;
};

std::vector<std::function<bool(const PointerInput&)>> s_first; // handlers that come before all objects
std::vector<PointerInput> s_inputs;
std::vector<Press> s_presses;
std::vector<Pointer> s_pointers; // what `All` shows

bool Wants(const Scenode& node, PointerAct act) {
    return std::ranges::any_of(node.Components(), [act](const auto& component) {
        if (!component->IsAwake()) return false;
        const auto* target = dynamic_cast<const PointerTarget*>(component.get());
        return target && target->Wants(act);
    });
}

Ref<Scenode> Nearest(Ref<Scenode> node, std::initializer_list<PointerAct> acts) {
    for (; node; node = node->Parent())
        for (const PointerAct act : acts)
            if (Wants(*node, act)) return node;
    return nullptr;
}

bool IsOpenToPointers(Ref<Scenode> node) {
    for (; node; node = node->Parent())
        for (const auto& component : node->Components())
            if (const auto* gate = dynamic_cast<const PointerGate*>(component.get()); gate && !gate->LetsPointersIn())
                return false;
    return true;
}

void Send(const Ref<Scenode>& node, PointerEvent event) {
    if (!node || !node->IsActive()) return;
    std::vector<Ref<Component>> targets;
    for (const auto& component : node->Components()) targets.push_back(component.get());
    for (const Ref<Component>& component : targets) {
        if (!component || !component->IsAwake()) continue;
        auto* target = dynamic_cast<PointerTarget*>(component.Get());
        if (!target || !target->Wants(event.act)) continue;
        Guard(Str(EnumName(event.act), " on ", component->Node().Name()), [&] { target->OnPointer(event); });
    }
}

PointerEvent Event(const Press& press, PointerAct act, Vec2 delta = {}) {
    const Pointer& pointer = press.pointer;
    return {act,   pointer.id, pointer.position, pointer.pressPosition,
            delta, {},         press.hit.node,   press.pressCamera ? press.pressCamera : press.hit.camera};
}

Press& PressOf(int pointer) {
    for (Press& press : s_presses)
        if (press.pointer.id == pointer) return press;
    Press& press = s_presses.emplace_back();
    press.pointer.id = pointer;
    return press;
}

/// Finds out anew what is under the pointer, and tells objects that it came or went.
void Hover(Press& press, bool gone = false) {
    press.hit = {};
    if (!gone)
        if (std::vector<Hit> hits = HitsAt(press.pointer.position);
            !hits.empty() && IsOpenToPointers(hits.front().node))
            press.hit = std::move(hits.front());
    std::vector<Ref<Scenode>> now;
    for (Ref<Scenode> node = press.hit.node; node; node = node->Parent())
        if (Wants(*node, PointerAct::Enter) || Wants(*node, PointerAct::Exit)) now.push_back(node);
    const std::vector<Ref<Scenode>> before = std::exchange(press.inside, now);
    const auto isIn = [](const auto& list, const Ref<Scenode>& node) { return std::ranges::count(list, node) > 0; };
    for (const Ref<Scenode>& node : before)
        if (node && !isIn(now, node)) Send(node, Event(press, PointerAct::Exit));
    for (const Ref<Scenode>& node : now)
        if (!isIn(before, node)) Send(node, Event(press, PointerAct::Enter));
}

void Down(Press& press) {
    Pointer& pointer = press.pointer;
    const bool again = Clock::UnscaledTime() - press.since < TapsWithin &&
                       (pointer.position - pointer.pressPosition).Length() < 4 * DragStart();
    pointer.taps = again ? pointer.taps + 1 : 1;
    press.since = Clock::UnscaledTime();
    pointer.isDown = pointer.pressedNow = true;
    pointer.pressPosition = pointer.position;
    Hover(press);

    press.clicked = Nearest(press.hit.node, {PointerAct::Click});
    press.pressed = Nearest(press.hit.node, {PointerAct::Down, PointerAct::Up});
    press.dragged = Nearest(press.hit.node, {PointerAct::BeginDrag, PointerAct::Drag, PointerAct::EndDrag});
    press.isDragging = false;
    press.pressCamera = press.hit.camera;
    Pointers::Select(Nearest(press.hit.node, {PointerAct::Select}));
    Send(press.dragged, Event(press, PointerAct::Grip));
    Send(press.pressed, Event(press, PointerAct::Down));
}

void Move(Press& press, Vec2 position) {
    const Vec2 delta = position - press.pointer.position;
    if (delta == Vec2()) return;
    press.pointer.position = position;
    Hover(press);
    if (!press.pointer.isDown || !press.dragged) return;
    if (!press.isDragging) {
        const Vec2 way = position - press.pointer.pressPosition;
        if (way.Length() < DragStart()) return;
        press.isDragging = true;
        press.clicked = nullptr; // a drag is no click
        if (press.pressed != press.dragged) Send(std::exchange(press.pressed, nullptr), Event(press, PointerAct::Up));
        Send(press.dragged, Event(press, PointerAct::BeginDrag, delta));
    }
    Send(press.dragged, Event(press, PointerAct::Drag, delta));
}

void Up(Press& press, bool mayClick) {
    press.pointer.isDown = false;
    press.pointer.releasedNow = true;
    const Ref<Scenode> clicked = std::exchange(press.clicked, nullptr);
    const Ref<Scenode> dragged = std::exchange(press.dragged, nullptr);
    Send(std::exchange(press.pressed, nullptr), Event(press, PointerAct::Up));
    if (mayClick && Pointers::IsEnabled() && clicked && clicked == Nearest(press.hit.node, {PointerAct::Click}))
        Send(clicked, Event(press, PointerAct::Click));
    if (std::exchange(press.isDragging, false)) Send(dragged, Event(press, PointerAct::EndDrag));
    press.pressCamera = nullptr;
}

void Take(const PointerInput& input) {
    Press& press = PressOf(input.pointer);
    switch (input.kind) {
    case PointerInput::Move: Move(press, input.position); break;
    case PointerInput::Down:
        // The mouse and the first finger are one pointer, and a release may get lost.
        if (press.pointer.isDown) Up(press, false);
        press.pointer.position = input.position;
        Down(press);
        break;
    case PointerInput::Up:
    case PointerInput::Lost:
        Move(press, input.position);
        Hover(press); // something may have come between since it last moved
        if (press.pointer.isDown) Up(press, input.kind == PointerInput::Up);
        if (input.kind == PointerInput::Lost) Hover(press, true);
        break;
    case PointerInput::Wheel: {
        press.pointer.position = input.position;
        Hover(press);
        PointerEvent event = Event(press, PointerAct::Wheel);
        event.wheel = input.wheel;
        Send(Nearest(press.hit.node, {PointerAct::Wheel}), event);
        break;
    }
    }
}

/// A release isn't reported while another window has the focus, so nothing stays pressed without the focus.
void LoseAll() {
    std::map<int, Vec2> places;
    for (const Press& press : s_presses) places[press.pointer.id] = press.pointer.position;
    for (const PointerInput& input : s_inputs) places[input.pointer] = input.position;
    for (const auto& [pointer, place] : places) Pointers::Push({PointerInput::Lost, place, pointer});
}

void Publish() {
    s_pointers.clear();
    for (const Press& press : s_presses) s_pointers.push_back(press.pointer);
}

void RunFrame() {
    std::erase_if(s_presses, [](const Press& press) { return press.pointer.id != 0 && !press.pointer.isDown; });
    for (Press& press : s_presses) press.pointer.pressedNow = press.pointer.releasedNow = false;
    for (const PointerInput& input : std::exchange(s_inputs, {}))
        if (std::ranges::none_of(s_first, [&](const auto& taker) { return taker(input); })) Pointers::Do(input);
    Publish();
    const Ref<Scenode> selected = Pointers::Selected();
    if (selected && !selected->IsActive()) Pointers::Select(nullptr);
    Send(Pointers::Selected(), {PointerAct::UpdateSelected});
}

const bool s_joined = [] {
    Engine::Input.Add(&RunFrame);
    Engine::Focused.Add([](bool focused) {
        if (!focused) LoseAll();
    });
    return Services::OnReset(&Pointers::Reset);
}();
}

void Pointers::Push(const PointerInput& input) {
    // Mice report more moves than there are frames.
    if (input.kind == PointerInput::Move && !s_inputs.empty() && s_inputs.back().kind == PointerInput::Move &&
        s_inputs.back().pointer == input.pointer)
        s_inputs.pop_back();
    s_inputs.push_back(input);
}

void Pointers::AddFirst(std::function<bool(const PointerInput&)> taker) { s_first.push_back(std::move(taker)); }

void Pointers::Do(const PointerInput& input) {
    if (IsEnabled()) {
        Take(input);
    } else { // positions are kept
        Press& press = PressOf(input.pointer);
        press.pointer.position = input.position;
        press.pointer.isDown = (press.pointer.isDown || input.kind == PointerInput::Down) &&
                               input.kind != PointerInput::Up && input.kind != PointerInput::Lost;
    }
    Publish();
}

void Pointers::SetEnabled(bool enabled) {
    if (std::exchange(s_enabled, enabled) == enabled || enabled) return;
    for (size_t i = 0; i < s_presses.size(); ++i) {
        if (s_presses[i].pointer.isDown) Up(s_presses[i], false);
        Hover(s_presses[i], true);
    }
}

std::span<const Pointer> Pointers::All() { return s_pointers; }

const Pointer& Pointers::Primary() {
    static const Pointer nowhere;
    return s_pointers.empty() ? nowhere : s_pointers.front();
}

void Pointers::Select(Ref<Scenode> node) {
    if (node == s_selected) return;
    const Ref<Scenode> before = std::exchange(s_selected, node);
    Send(before, {PointerAct::Deselect});
    if (s_selected == node) Send(node, {PointerAct::Select});
}

void Pointers::Reset() {
    s_inputs.clear();
    s_presses.clear();
    s_pointers.clear();
    s_selected = nullptr;
    s_first.clear();
    s_enabled = true;
}
