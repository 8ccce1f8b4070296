/*
 * Reads a cell as the name of a sprite asset.
 */
#include "client/tables/StringPlus.h"
#include "engine/assets/Assets.h"
#include "engine/render/Sprite.h"

template<> std::shared_ptr<Sprite> StringPlus::TByString(std::string_view cell) { return Assets::Load<Sprite>(cell); }
