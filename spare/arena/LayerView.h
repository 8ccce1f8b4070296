#pragma once
#include "engine/object/Scenode.h"

/// What lies before what on a battlefield, from the back to the front.
enum class LayerType {
    OP_DEFAULT,
    OP_WAR_SCENE_BG,
    OP_WAR_BACK_ROLE,
    OP_WAR_MIDDLE_ROLE,
    OP_WAR_FRONT_ROLE,
    OP_BLACK_SCREEN,
    OP_TOP
};

/// The layers of a battlefield, as the template "LayerRoot" has them.
struct LayerView {
    Ref<Scenode> LayerRoot;

    void Init(Ref<Scenode> root);
    /// Puts an object into a layer, where it stands. False when there is no such layer.
    bool ChangeObjLayer(LayerType layertype, Scenode& go) const;
};
