#include "client/foundation/ScenodeTool.h"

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

void ScenodeTool::SetParentAndReset(Scenode& go_child, Scenode& go_parent) {
    go_child.SetParent(go_parent);
    ResetTransform(go_child);
}
