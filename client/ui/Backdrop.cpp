#include "engine/ui/Graphic.h"

namespace {
/// A painted scene whose layers drift against each other, as if the air moved. Its children are the layers "far",
/// "middle", "near" and "light"; the light breathes.
class Backdrop : public Component {
    struct Layer {
        std::string_view name;
        float share; // of the way that the eye moves
    };
    static constexpr Layer Layers[] = {{"far", 0.3f}, {"middle", 0.6f}, {"near", 1.2f}, {"light", 0.6f}};
    static constexpr float Reach = 24, Round = 18, Breath = 3;

    void OnFrame() override {
        const auto swing = [](float seconds) {
            return std::sin(static_cast<float>(std::fmod(Clock::Time(), seconds)) / seconds * 2 * Pi);
        };
        for (const Layer& layer : Layers) {
            const Ref<Scenode> node = Node().Find(layer.name);
            if (!node) continue;
            node->SetLocalPosition({Reach * layer.share * swing(Round), 0});
            if (layer.name == "light") node->Get<Graphic>()->SetAlpha(0.9f + 0.1f * swing(Breath));
        }
    }
};
COMPONENT(Backdrop)
}
