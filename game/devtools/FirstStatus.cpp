#include "client/assets/ScenodeManager.h"
#include "client/console/GUIUtil.h"
#include "client/input/InputOperationEventProxy.h"
#include "client/motion/AnimSystem.h"
#include "client/states/IApplicationStatus.h"
#include "engine/device/Screen.h"
#include "engine/input/Keys.h"
#include "engine/scene/Camera.h"

/// The key 1 was pressed.
class CustomEvent : public InputEvent<CustomEvent, IInputOperationEventBase>, public IInputOperationEventCreater {
    void EventTriggerLogic() override;
};
DESCRIBE_MORE(CustomEvent, IInputOperationEventBase)

void CustomEvent::EventTriggerLogic() {
    if (Keys::IsPressedNow("1")) InputManager::Dispatch(CustomEvent());
}

namespace {
const bool s_knowsCustomEvent = InputManager::AddClass<CustomEvent>();

/// Shows developers that input, pools and tweens work.
class FirstStatus : public IApplicationStatus {
    void OnCreate() override { // each entry would listen once more
        InputOperationEventProxy::LoadEventCreater<CustomEvent>();
        InputManager::AddListener<CustomEvent>([](const CustomEvent& event) { Log::Info(event.Serialize()); });
    }
    void OnEnterStatus() override {
        Log::Info("DPI :", Screen::Facts().dpi, " FontSize", GUIUtil::FontSize());
        if (!Scenode::FindActive("Main Camera")) Scenode::Create("Main Camera").Add<Camera>().SetOrthographic(false);
        const Ref<Scenode> object = ScenodeManager::CreateScenodeByPool("gogo");
        object->SetLocalPosition({0, 0, 300});
        object->SetLocalScale({100, 100, 100});
        AnimSystem::Move({.target = object, .to = {0, 0, 600}, .time = 1, .repeat = RepeatType::PingPang});
        AnimSystem::Move({.target = object, .to = {1, 1, 1}});
    }
};
STATUS(FirstStatus)
}
