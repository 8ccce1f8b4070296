#include "client/toolbox/scene/UIImagePlua.h"
#include "client/assets/OrNone.h"
#include "client/assets/ResourceManager.h"

namespace {
std::shared_ptr<Sprite> WholeFromCorner(std::shared_ptr<Texture> texture) {
    std::shared_ptr<Sprite> sprite = Sprite::Whole(std::move(texture));
    sprite->pivot = {0, 0};
    return sprite;
}
}

void UIImagePlua::SetSpriteByName(const Ref<Image>& image, std::string_view name, bool isNull) {
    if (!image || (name.empty() && !isNull)) return;
    image->SetPicture(name.empty() ? nullptr : OrNone([&] { return ResourceManager::Hold<Sprite>(name); }));
}

void UIImagePlua::SetSpriteByPath(const Ref<Image>& image, const std::string& path) {
    if (image && !path.empty()) image->SetPicture(OrNone([&] { return ResourceManager::LoadByPath<Sprite>(path); }));
}

void UIImagePlua::SetTexture2D(const Ref<Image>& image, std::shared_ptr<Texture> texture) {
    if (!image || !texture) return;
    UIRect::Get(image->Node()).SetSize(texture->Size());
    image->SetPicture(WholeFromCorner(std::move(texture)));
}

void UIImagePlua::SetTexture2DByName(const Ref<Image>& image, std::string_view name) {
    if (image && !name.empty()) SetTexture2D(image, OrNone([&] { return ResourceManager::Load<Texture>(name); }));
}

void UIImagePlua::SetTexture2DByPath(const Ref<Image>& image, const std::string& path) {
    if (!image || path.empty()) return;
    if (auto texture = OrNone([&] { return ResourceManager::LoadByPath<Texture>(path); }))
        image->SetPicture(WholeFromCorner(std::move(texture)));
}
