#pragma once
#include "engine/object/Scenode.h"

/// Stands on every number that a battle shows, so that its animation can destroy it.
class HUDParentScript : public Component {
public:
    void DestroyGameObj() { Node().Destroy(); }
};
