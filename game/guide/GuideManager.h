#pragma once
#include "engine/object/Ref.h"

/// The tutorial, as other features ask it.
class GuideManager : public Tracked {
public:
    /// At such a step the client holds back its own request: the server does what is due when the guide ends.
    virtual bool IsKeyStep() const = 0;
};
