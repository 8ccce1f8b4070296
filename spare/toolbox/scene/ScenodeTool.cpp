/*
 * Resets an object's place, turn and scale; the scale is set locally in both modes.
 */
#include "spare/toolbox/scene/ScenodeTool.h"

void ScenodeTool::ResetTransform(Scenode& go, bool isLocal) {
    if (isLocal) {
        go.SetLocalPosition({});
        go.SetLocalEuler({});
    } else {
        go.SetPosition({});
        go.SetEuler({});
    }
    go.SetLocalScale({1, 1, 1});
}

void ScenodeTool::SetParentAndReset(Scenode& goChild, Scenode& goParent) {
    // Comes first, so that the reset is relative to the new parent.
    goChild.SetParent(goParent);
    ResetTransform(goChild);
}
