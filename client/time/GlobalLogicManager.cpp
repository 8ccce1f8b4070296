#include "client/time/GlobalLogicManager.h"
#include "client/app/ApplicationManager.h"
#include "engine/object/Guard.h"
#include "engine/object/LiveList.h"
#include "engine/object/Service.h"

namespace {
struct Logic {
    std::string name;
    std::unique_ptr<IApplicationGlobalLogic> object;
};
struct State {
    LiveList<Logic> logics;
    Logic* Find(const std::string& name) {
        return logics.Find([&](const Logic& logic) { return logic.name == name; });
    }
};
}

void GlobalLogicManager::Init() {
    ApplicationManager::s_OnApplicationUpdate.Add(
        [] { Service<State>().logics.Each([](Logic& logic) { Guard(logic.name, [&] { logic.object->Update(); }); }); });
}

void GlobalLogicManager::InitLogic(const std::string& name) {
    State& state = Service<State>();
    if (state.Find(name)) throw std::runtime_error(name + " is Inited!");
    Logic& logic = state.logics.Add({name, Registry<IApplicationGlobalLogic>::Create(name)});
    Guard(name, [&] { logic.object->Init(); });
}

IApplicationGlobalLogic& GlobalLogicManager::GetLogic(const std::string& name) {
    if (const Logic* logic = Service<State>().Find(name)) return *logic->object;
    throw std::runtime_error("not find " + name);
}
