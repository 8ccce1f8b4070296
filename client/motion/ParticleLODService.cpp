/*
 * Switches two child objects of an effect by the present level of detail, once on creation and
 * again at each `UpdateLOD`.
 */
#include "client/assets/PoolObject.h"
#include "client/events/GlobalEvent.h"
#include "client/motion/RenderManager.h"
#include "engine/object/Scenode.h"

namespace {
/// Shows the finer parts of an effect only where enough detail is drawn.
class ParticleLODService : public PoolObject {
    SETTINGS(ParticleLODService, m_LOD_1, m_LOD_2, m_LOD_3)

    void OnCreate() override {
        Apply();
        GlobalEvent::AddEvent(RenderEventEnum::UpdateLOD, {*this, &ParticleLODService::OnLevel});
    }
    void OnLevel(const EventArgs&) { Apply(); }
    void Apply() {
        // Level 2 shows `m_LOD_2` and hides `m_LOD_3`; level 3 shows both. `m_LOD_1` is left as it
        // is at every level.
        if (m_LOD_3) m_LOD_3->SetActive(RenderManager::LOD() > 2);
        if (m_LOD_2) m_LOD_2->SetActive(RenderManager::LOD() > 1);
    }

    Ref<Scenode> m_LOD_1, m_LOD_2, m_LOD_3;
};
COMPONENT(ParticleLODService)
}
