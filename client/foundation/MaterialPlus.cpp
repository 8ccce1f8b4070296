#include "client/foundation/MaterialPlus.h"

void MaterialPlus::OnInit() {
    using SharedTexture = std::shared_ptr<Texture>;
    Register<float>();
    Register<int>();
    Register<Color>();
    Register<std::vector<Color>>();
    Register<std::vector<float>>();
    Register<SharedTexture>();

    // A sprite stands for its whole texture.
    SetGetT<std::shared_ptr<Sprite>>([](const MaterialProperties& m, std::string_view name) {
        const SharedTexture texture = m.Get<SharedTexture>(name);
        return texture ? Sprite::Whole(texture) : nullptr;
    });
    SetSetT<std::shared_ptr<Sprite>>([](MaterialProperties& m, std::string_view name, std::shared_ptr<Sprite> sprite) {
        m.Set(name, sprite ? sprite->texture : nullptr);
    });
}
