#pragma once
#include "engine/object/Component.h"

/// What a scene object carries that wants to hear how its pool treats it.
class PoolObject : public Component {
public:
    /// It was handed out.
    virtual void OnFetch() {}
    /// It was parked until somebody needs one again.
    virtual void OnRecycle() {}
    /// It is about to be destroyed for good.
    virtual void OnObjectDestroy() {}
};
