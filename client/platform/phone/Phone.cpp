#include "client/platform/phone/LoopbackPhone.h"
#include "engine/device/Launch.h"
#include "engine/object/Service.h"

namespace {
struct State {
    std::unique_ptr<Phone> phone;
    bool isSought = false;
};
}

Phone* Phone::Current() {
    State& state = Service<State>();
    if (!std::exchange(state.isSought, true))
        if (const std::optional<std::string> folder = Launch::Option("phone"))
            state.phone = std::make_unique<LoopbackPhone>(*folder);
    return state.phone.get();
}
