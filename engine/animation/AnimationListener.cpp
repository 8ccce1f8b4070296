#include "engine/animation/AnimationListener.h"
#include "engine/object/Scenode.h"

void AnimationListener::TellAll(Scenode& node, const std::string& event) {
    for (size_t i = 0; i < node.Components().size(); ++i) // a listener may add more
        if (auto* listener = dynamic_cast<AnimationListener*>(node.Components()[i].get()))
            listener->OnAnimationEvent(event);
}
