/*
 * Loads pictures by name or path and shows them in image controls. The `SetSprite` calls hand the
 * loaded result straight to the image, so a failed load clears it; the `SetTexture2D` calls go
 * through `Show`, which drops an empty result and keeps the old picture.
 */
#include "spare/toolbox/scene/UIImagePlua.h"
#include "client/assets/OrNone.h"
#include "client/assets/ResourceManager.h"

namespace {
void Show(Image& image, const std::shared_ptr<Sprite>& drawing, bool takesItsSize) {
    if (!drawing) return;
    image.SetPicture(drawing);
    // Must follow `SetPicture`, since the size comes from the picture now shown.
    if (takesItsSize) image.SetNativeSize();
}
}

// An empty name with `isNull` clears the picture without loading anything.
void UIImagePlua::SetSpriteByName(const Ref<Image>& image, std::string_view name, bool isNull) {
    if (!image || (name.empty() && !isNull)) return;
    image->SetPicture(name.empty() ? nullptr : OrNone([&] { return ResourceManager::Hold<Sprite>(name); }));
}

void UIImagePlua::SetSpriteByPath(const Ref<Image>& image, const std::string& path) {
    if (image && !path.empty()) image->SetPicture(OrNone([&] { return ResourceManager::HoldByPath<Sprite>(path); }));
}

void UIImagePlua::SetTexture2D(const Ref<Image>& image, std::shared_ptr<Texture> texture) {
    if (image && texture) Show(*image, Sprite::Whole(std::move(texture)), true);
}

void UIImagePlua::SetTexture2DByName(const Ref<Image>& image, std::string_view name) {
    if (image && !name.empty()) Show(*image, OrNone([&] { return ResourceManager::Hold<Sprite>(name); }), true);
}

void UIImagePlua::SetTexture2DByPath(const Ref<Image>& image, const std::string& path) {
    if (image && !path.empty()) Show(*image, OrNone([&] { return ResourceManager::HoldByPath<Sprite>(path); }), false);
}
