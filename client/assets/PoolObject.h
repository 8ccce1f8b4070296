#pragma once
#include "engine/object/Component.h"

/// Base of components that are told when a pool hands out or takes back their object.
class PoolObject : public Component {
public:
    /// It was handed out.
    virtual void OnFetch() {}
    /// It was parked until somebody needs one again.
    virtual void OnRecycle() {}
    /// It is about to be destroyed for good.
    virtual void OnObjectDestroy() {}
};
