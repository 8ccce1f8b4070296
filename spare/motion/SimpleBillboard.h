#pragma once
#include "engine/object/Component.h"

/// Keeps its object turned towards the main camera.
class SimpleBillboard : public Component {
    SETTINGS(SimpleBillboard)
    void OnStart() override;
    void OnFrame() override;

    Ref<Scenode> m_mainCamera;
};
