#pragma once
#include "engine/object/Component.h"
#include <optional>

/// Lifts its object over the rest of the screen, so that the tutorial can point at it.
class GuideHeightLightComponent : public Component {
public:
    int order = 1; // among all that is lifted
    int layer = 0; // of the camera that is to show it, and take its touches; 0 stays before its own

    /// Puts the object back where it belongs.
    void ClearGuide();

private:
    SETTINGS(GuideHeightLightComponent, order)
    /// The place in the drawing order that the object had of its own.
    struct Place {
        std::string layer;
        int order;
    };
    void OnEnable() override { m_runGuide = true; }
    void OnFrame() override;

    std::optional<Place> m_before;
    int m_layerBefore = 0;
    bool m_runGuide = false, m_lifted = false;
};
