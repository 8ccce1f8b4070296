#include "client/app/StandIns.h"
#include "engine/object/Service.h"

namespace {
struct Launch {
    CallBack<> callback;
};
}

void DevelopReplayManager::SetOnLunchCallBack(CallBack<> callback) { Service<Launch>().callback = std::move(callback); }

void DevelopReplayManager::Init(bool) {
    if (const CallBack<> callback = std::exchange(Service<Launch>().callback, nullptr)) callback();
}
