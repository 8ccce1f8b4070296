#pragma once
#include "engine/object/Component.h"
#include <compare>

/// Gives everything from its object down a place of its own in the drawing order, whatever its place in the tree. What
/// belongs to no group has order 0. Without a layer the order counts inside the group around it; with a layer it counts
/// among all that the camera shows.
class SortingGroup : public Component {
public:
    /// The names of the layers, the lowest first. What belongs to none is drawn in the first one.
    static void SetLayers(std::vector<std::string> names);

    const std::string& Layer() const { return m_layer; }
    int Order() const { return m_order; }
    /// Throws for an unknown layer; an empty one stays inside the group around it.
    void Set(std::string layer, int order);

private:
    friend class DrawingPlace;
    SETTINGS(SortingGroup, m_layer, m_order)
    void OnSettings() override { Set(m_layer, m_order); }

    std::string m_layer;
    int m_order = 0, m_layerIndex = 0;
    static inline std::vector<std::string> s_layers{"Default"};
};

/// Where something comes in the drawing order of a camera; the greatest lies on top. The code that walks the tree keeps
/// it.
class DrawingPlace {
public:
    /// The place for what an object and all below it show, when it carries a group; `sequence` counts the groups met.
    DrawingPlace Inside(const SortingGroup& group, int sequence) const;
    /// The place for what comes after a group in the same surroundings.
    DrawingPlace After(int sequence) const;
    std::strong_ordering operator<=>(const DrawingPlace&) const = default;

private:
    struct Step {
        int layer = 0, order = 0, sequence = 0;
        std::strong_ordering operator<=>(const Step&) const = default;
    };
    std::vector<Step> m_steps{{}};
};
