#pragma once
#include "engine/object/Scenode.h"

/// Puts objects back to where they begin.
namespace ScenodeTool {
/// No turn, no scale, and at the origin of its parent or of the world.
void ResetTransform(Scenode& go, bool isLocal = true);
void SetParentAndReset(Scenode& goChild, Scenode& goParent);
}
