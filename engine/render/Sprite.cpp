#include "engine/render/Sprite.h"
#include "engine/assets/Assets.h"
#include "engine/assets/NameTable.h"
#include "engine/object/Value.h"

namespace {
/// A sprite as its sheet describes it.
struct Entry {
    std::array<float, 4> rect{}, border{};
    std::optional<std::array<float, 4>> trim;
    Vec2 pivot{0.5f, 0.5f};
};
DESCRIBE(Entry, rect, border, trim, pivot)

/// A figure's picture is drawn at any size, also when somebody shows only a sprite of it.
std::shared_ptr<Texture> TextureBeside(const std::string& path) {
    const std::string_view name = AssetPath(path).name;
    std::shared_ptr<Texture> texture = Assets::Load<Texture>(name);
    const NameTable::Entry* files = Assets::Names().Find(name);
    if (files && std::ranges::count(files->extensions, ".skeleton.json")) texture->SetShrinks();
    return texture;
}

const bool s_known = [] {
    Assets::AddKind<SpriteSheet>({".sheet.json"}, [](const std::string& bytes, const std::string& path) {
        return SpriteSheet::Parse(bytes, TextureBeside(path));
    });
    Assets::AddParts<Sprite, SpriteSheet>(&SpriteSheet::Find, [](const SpriteSheet& sheet) { return sheet.Names(); });
    Assets::AddKind<Sprite>({".png", ".jpg", ".jpeg", ".webp"}, [](const std::string&, const std::string& path) {
        return Sprite::Whole(TextureBeside(path));
    });
    return true;
}();
}

std::shared_ptr<Sprite> Sprite::Whole(std::shared_ptr<Texture> texture) {
    auto sprite = std::make_shared<Sprite>();
    const Vec2 size = texture->Size();
    sprite->texture = std::move(texture);
    sprite->size = size;
    sprite->pixels = sprite->shown = {0, 0, size.x, size.y};
    return sprite;
}

std::shared_ptr<SpriteSheet> SpriteSheet::Parse(std::string_view json, std::shared_ptr<Texture> texture) {
    const Value text = ParseJson(json);
    float scale = 1;
    if (const Value* given = text.Find("scale")) Read(*given, scale);
    if (!(scale > 0)) text["scale"].Fail("a scale above 0");

    auto sheet = std::make_shared<SpriteSheet>();
    for (const auto& [name, value] : text["sprites"].Members()) {
        const auto entry = ReadAs<Entry>(value);
        const auto [x, y, width, height] = entry.rect;
        if (!(x >= 0 && y >= 0 && width > 0 && height > 0 && x + width <= texture->Width() &&
              y + height <= texture->Height()))
            value.Fail(Str("a rectangle of \"", name, "\" inside of the picture's ", texture->Width(), " x ",
                           texture->Height(), " pixels"));
        Sprite& sprite = sheet->m_sprites[name];
        sheet->m_names.push_back(name);
        sprite.SetName(name);
        sprite.texture = texture;
        sprite.pixels = {x, y, width, height};
        sprite.size = {width / scale, height / scale};
        sprite.shown = {0, 0, sprite.size.x, sprite.size.y};
        if (entry.trim) { // counts from the top
            const auto [left, top, fullWidth, fullHeight] = *entry.trim;
            if (!(fullWidth > 0 && fullHeight > 0)) value.Fail(Str("a full size of \"", name, "\" above 0"));
            sprite.shown.x = left;
            sprite.shown.y = fullHeight - top - sprite.size.y;
            sprite.size = {fullWidth, fullHeight};
        }
        sprite.border = {entry.border[0], entry.border[1], entry.border[2], entry.border[3]};
        sprite.pivot = entry.pivot;
    }
    // What shares a sheet are icons, frames and the like. They are drawn at any size.
    if (sheet->m_names.size() > 1) texture->SetShrinks();
    return sheet;
}

std::shared_ptr<Sprite> SpriteSheet::Find(const std::shared_ptr<SpriteSheet>& sheet, std::string_view name) {
    const auto found = sheet->m_sprites.find(name);
    if (found == sheet->m_sprites.end()) return nullptr;
    return {sheet, &found->second};
}
