#include "engine/object/Clock.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"

namespace {
/// Plays an effect of the world on its object, again and again.
class EffectShow : public Component {
    SETTINGS(EffectShow, effect, every, size)

    void OnFrame() override {
        m_rest -= Clock::Delta();
        if (m_rest > 0) return;
        m_rest = every;
        Scenode& shown = effect->Create(Node());
        shown.SetLocalScale(shown.LocalScale() * (CanvasPerWorld * size));
    }

    std::shared_ptr<Template> effect;
    float every = 2.4f, size = 0.45f, m_rest = 0;
};
COMPONENT(EffectShow)
}
