/*
 * Keeps the level of detail within its bounds and sends the event after storing, so listeners read
 * the new level.
 */
#include "client/motion/RenderManager.h"
#include "client/events/GlobalEvent.h"

namespace {
struct State {
    int s_LOD = RenderManager::MaxLOD;
};
}

int RenderManager::LOD() { return Service<State>().s_LOD; }

void RenderManager::SetLOD(int level) {
    Service<State>().s_LOD = std::clamp(level, MinLOD, MaxLOD);
    GlobalEvent::DispatchEvent(RenderEventEnum::UpdateLOD);
}
