#pragma once
#include "engine/ui/Image.h"
#include <string>

/// Puts pictures into image controls by the names of their resources, or by the paths that
/// `ResourcesConfigManager::GetLoadPath` gives. An image that is gone is left alone; what can't be loaded is logged.
namespace UIImagePlua {
/// Without a name the picture stays, or goes when `isNull`. One that can't be loaded leaves the image empty.
void SetSpriteByName(const Ref<Image>& image, std::string_view name, bool isNull = false);
void SetSpriteByPath(const Ref<Image>& image, const std::string& path);

// Whole drawings, also those that share a texture with others. One that can't be loaded changes nothing.

/// The image takes the drawing's size.
void SetTexture2D(const Ref<Image>& image, std::shared_ptr<Texture> texture);
void SetTexture2DByName(const Ref<Image>& image, std::string_view name);
/// The image keeps its size.
void SetTexture2DByPath(const Ref<Image>& image, const std::string& path);
}
