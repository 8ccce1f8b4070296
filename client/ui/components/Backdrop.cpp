#include "engine/ui/Graphic.h"

namespace {
/// A painted scene whose layers drift slowly against each other. Its children are the layers "far_img", "middle_img",
/// "near_img" and "light_img"; the last one also changes its opacity.
class Backdrop : public Component {
    struct Layer {
        std::string_view name;
        float share; // of the way that the eye moves
    };
    static constexpr Layer Layers[] = {
        {"far_img", 0.3f}, {"middle_img", 0.6f}, {"near_img", 1.2f}, {"light_img", 0.6f}};
    static constexpr float Reach = 24, Round = 18, Breath = 3;

    void OnFrame() override {
        const Scenery air;
        const auto swing = [](float seconds) {
            return std::sin(static_cast<float>(std::fmod(Clock::Time(), seconds)) / seconds * 2 * Pi);
        };
        for (const Layer& layer : Layers) {
            const Ref<Scenode> node = Node().Find(layer.name);
            if (!node) continue;
            UIRect::Of(*node)->SetAnchoredPosition({Reach * layer.share * swing(Round), 0});
            if (layer.name == "light_img") node->Get<Graphic>()->SetAlpha(0.9f + 0.1f * swing(Breath));
        }
    }
};
COMPONENT(Backdrop)
}
