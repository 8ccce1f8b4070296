#include "client/remote/ConsoleBootManager.h"
#include "engine/device/Screen.h"
#include "engine/input/Keys.h"
#include "engine/input/Pointers.h"
#include "engine/object/Guard.h"
#include "engine/object/Service.h"

namespace VeskRemoteConsole {
namespace {
class KeyboardBootConsole : public BootFunctionBase {
public:
    KeyboardBootConsole() { Log::Info("KeyboardBootConsole.init"); }

private:
    std::string_view Name() const override { return "KeyboardBootConsole"; }
    bool Happens() const override { return Keys::IsDown("F12") && Keys::IsDown("A") && Keys::IsDown("Left Shift"); }
};

/// Many taps in the upper left ninth of the screen, with one finger.
class TouchScreenBootConsole : public BootFunctionBase {
    std::string_view Name() const override { return "TouchScreenBootConsole"; }
    bool Happens() const override {
        if (std::ranges::count_if(Pointers::All(), &Pointer::isDown) != 1) return false;
        const Pointer& touch = *std::ranges::find_if(Pointers::All(), &Pointer::isDown);
        const auto [x, y] = touch.position;
        const int width = Screen::Facts().width, height = Screen::Facts().height;
        return touch.taps >= m_config.tapCount && x > 0 && x < static_cast<float>(width / 3) &&
               y > static_cast<float>(height - height / 3) && y < static_cast<float>(height);
    }
};

struct State {
    std::vector<std::unique_ptr<BootFunctionBase>> bootFunctions;
};
}

void BootFunctionBase::OnInit(const VeskRemoteConsoleSettingData& settings, Handler<> boot) {
    m_config = settings;
    m_boot = std::move(boot);
}

void BootFunctionBase::OnUpdate() {
    if (m_isBoot || !Happens()) return;
    Log::Info(Name(), ".OnTriggerBoot");
    m_boot();
    m_isBoot = true;
}

void ConsoleBootManager::Init(const VeskRemoteConsoleSettingData& config, Handler<> boot) {
    auto& functions = Service<State>().bootFunctions;
    functions.clear();
    functions.push_back(std::make_unique<KeyboardBootConsole>());
    functions.push_back(std::make_unique<TouchScreenBootConsole>());
    Log::Info("types.cout:", functions.size());
    for (const auto& function : functions) function->OnInit(config, boot);
}

void ConsoleBootManager::OnUpdate() {
    for (const auto& function : Service<State>().bootFunctions)
        Guard("a gesture for the console", [&] { function->OnUpdate(); });
}
}
