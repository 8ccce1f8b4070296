#pragma once
#include <string>

class Scenode;

/// A component that hears the events of the clips that play on its own object.
class AnimationListener {
public:
    virtual void OnAnimationEvent(const std::string& event) = 0;
    static void TellAll(Scenode& node, const std::string& event);

protected:
    ~AnimationListener() = default;
};
