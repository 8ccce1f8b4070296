#pragma once
#include "engine/object/Scenode.h"

/// Shakes one object at a time, less and less.
class CameraTool {
public:
    /// By up to `intensity` units of the world, for as many times `time` seconds.
    static void shake(Ref<Scenode> ts, float intensity, float time);
};
