#pragma once
#include "engine/input/Pointers.h"
#include "engine/ui/Image.h"

/// What the pointer is over, and pictures by the names of their resources.
namespace WIXELTool {
inline bool IsHitUI() { return Pointers::IsOverUI(); }
/// Whether the pointer is over the object itself; what lies below it does not count.
bool IsClickScenode(const Scenode& go);

/// An image that can't have the picture keeps what it shows, and the log says why.
void SetImageSprite(const Ref<Image>& img, std::string_view name, bool isNativeSize = false);
/// A whole texture; null, after a line in the log, when it can't be loaded.
std::shared_ptr<Sprite> LoadSprite(std::string_view resName);
/// The same on the object's `SpriteRenderer`.
void SetSpriteRender(const Scenode& go, std::string_view name);
}
