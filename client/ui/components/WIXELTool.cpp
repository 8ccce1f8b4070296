/*
 * Tests what lies under the primary pointer and puts sprites, loaded by name, on images and sprite
 * renderers. Loading goes through one helper that throws, and its callers turn the exception into
 * a line in the log.
 */
#include "client/ui/components/WIXELTool.h"
#include "client/assets/ResourceManager.h"
#include "engine/object/Log.h"
#include "engine/render/SpriteRenderer.h"

namespace {
// A null asset becomes an exception that carries the name, so a missing resource and a failing
// load end in the same handler.
template<class T> std::shared_ptr<T> LoadOrThrow(std::string_view name) {
    if (std::shared_ptr<T> asset = ResourceManager::Hold<T>(name)) return asset;
    throw std::runtime_error(Str("\"", name, "\" can't be loaded"));
}
}

bool WIXELTool::IsClickScenode(const Scenode& go) {
    return std::ranges::any_of(HitsAt(Pointers::Primary().position),
                               [&](const Hit& hit) { return hit.node.Get() == &go; });
}

void WIXELTool::SetImageSprite(const Ref<Image>& img, std::string_view name, bool isNativeSize) {
    if (name.empty()) return Log::Error("set_icon Image name 不能为 null !");
    if (!img) return Log::Error("set_icon Image 不能为 null !");
    try {
        // Loaded before the image is touched, so a failure leaves the old picture in place.
        const std::shared_ptr<Sprite> sprite = LoadOrThrow<Sprite>(name);
        img->SetOverridePicture(sprite);
        img->SetPicture(sprite);
        if (isNativeSize) img->SetNativeSize();
    } catch (const std::exception& failure) {
        Log::Error("SetImageSprite 加载失败，查看资源是否存在，图片格式是否正确:", name, "\n", failure.what());
    }
}

std::shared_ptr<Sprite> WIXELTool::LoadSprite(std::string_view resName) {
    try {
        return LoadOrThrow<Sprite>(resName);
    } catch (const std::exception& failure) {
        Log::Error("加载图片失败：", resName, "\n", failure.what());
        return nullptr;
    }
}

void WIXELTool::SetSpriteRender(const Scenode& go, std::string_view name) {
    // The object must already have a SpriteRenderer. After a failed load it is given null, unlike
    // an image, which keeps its picture.
    go.Get<SpriteRenderer>()->SetPicture(LoadSprite(name));
}
