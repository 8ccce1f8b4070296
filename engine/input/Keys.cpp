#include "engine/input/Keys.h"
#include "engine/object/Engine.h"
#include "engine/object/Guard.h"
#include "engine/object/Service.h"

namespace {
struct State {
    std::vector<KeyInput> waiting;
    std::vector<std::string> down, pressedNow;
    Signal<const KeyInput&> happened;
};

void Take(const KeyInput& input) {
    auto& [waiting, down, pressedNow, happened] = Service<State>();
    if (input.kind == KeyInput::Down && std::ranges::count(down, input.text) == 0) {
        down.push_back(input.text);
        pressedNow.push_back(input.text);
    } else if (input.kind == KeyInput::Up) {
        std::erase(down, input.text);
    }
    Guard("a key", [&] { happened(input); });
}

const bool s_joined = [] {
    Engine::Input.Add([] {
        Service<State>().pressedNow.clear();
        for (const KeyInput& input : std::exchange(Service<State>().waiting, {})) Take(input);
    });
    return true;
}();
}

void Keys::Push(KeyInput input) { Service<State>().waiting.push_back(std::move(input)); }
Signal<const KeyInput&>& Keys::Happened() { return Service<State>().happened; }
bool Keys::IsDown(std::string_view key) { return std::ranges::count(Service<State>().down, key) > 0; }
bool Keys::IsPressedNow(std::string_view key) { return std::ranges::count(Service<State>().pressedNow, key) > 0; }

void Keys::StartTyping(Rect place) { TypingChanged()(&place); }
void Keys::StopTyping() { TypingChanged()(nullptr); }

Signal<const Rect*>& Keys::TypingChanged() {
    static Signal<const Rect*> changed; // not reset, because the device's listener stays
    return changed;
}
