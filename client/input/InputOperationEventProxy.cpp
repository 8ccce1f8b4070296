#include "client/input/InputOperationEventProxy.h"
#include "client/app/ApplicationManager.h"
#include "engine/object/Guard.h"
#include "engine/object/LiveList.h"
#include "engine/object/Service.h"

namespace {
struct Creater {
    std::string name;
    std::unique_ptr<IInputOperationEventCreater> creater;
};
struct Creaters {
    LiveList<Creater> list;
};

void Update() {
    if (!IInputProxyBase::IsActive()) return;
    Service<Creaters>().list.Each(
        [](const Creater& entry) { Guard(entry.name, [&] { entry.creater->EventTriggerLogic(); }); });
}
}

void InputOperationEventProxy::Init() { ApplicationManager::s_OnApplicationUpdate.Add(&Update); }

void InputOperationEventProxy::LoadEventCreater(const std::string& name,
                                                std::unique_ptr<IInputOperationEventCreater> creater) {
    auto& list = Service<Creaters>().list;
    if (list.Find([&](const Creater& entry) { return entry.name == name; }))
        throw std::runtime_error(name + " Creater has Exits!");
    list.Add({name, std::move(creater)});
}

void InputOperationEventProxy::UnLoadEventCreater(const std::string& name) {
    Service<Creaters>().list.RemoveIf([&](const Creater& entry) { return entry.name == name; });
}
