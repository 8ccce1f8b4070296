#pragma once
#include "engine/scene/Camera.h"

/// An object under a point of the screen.
struct Hit {
    Ref<Scenode> node;
    Ref<Camera> camera; // that shows it there
    Vec2 point;         // in the object's own space
};

/// Everything that pointers meet at a point of the screen, topmost first.
std::vector<Hit> HitsAt(Vec2 screen);

/// A component that decides where its object's picture can be hit. A hit that it refuses goes to what lies below.
class HitFilter {
public:
    virtual bool TakesHit(Vec2 screen, const Camera& camera) const = 0;

protected:
    ~HitFilter() = default;
};
