#pragma once
#include "client/input/InputManager.h"

/// Watches for something that counts as input, and hands it in.
class IInputOperationEventCreater {
public:
    virtual ~IInputOperationEventCreater() = default;
    /// Every frame, unless a recording plays.
    virtual void EventTriggerLogic() = 0;
};

/// Brings the game's own kinds of input into the hub.
class InputOperationEventProxy : public IInputProxyBase {
public:
    static void Init();

    /// Throws when one of the class is there already.
    template<class Creater> static void LoadEventCreater() {
        LoadEventCreater(TypeName<Creater>(), std::make_unique<Creater>());
    }
    template<class Creater> static void UnLoadEventCreater() { UnLoadEventCreater(TypeName<Creater>()); }

    static void DispatchInputOperationEvent(const IInputOperationEventBase& inputEvent, const std::string& eventName) {
        if (IsActive()) InputManager::Dispatch(eventName, inputEvent);
    }

private:
    static void LoadEventCreater(const std::string& name, std::unique_ptr<IInputOperationEventCreater> creater);
    static void UnLoadEventCreater(const std::string& name);
};
