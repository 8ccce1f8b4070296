#include "engine/text/SpriteFont.h"
#include "engine/object/Value.h"
#include "engine/text/Utf8.h"

namespace {
/// What the file says.
struct Description {
    float height = 0, spacing = 0;
    std::vector<std::pair<std::string, std::shared_ptr<Sprite>>> sprites;
};
DESCRIBE(Description, height, spacing, sprites)
}

std::shared_ptr<SpriteFont> SpriteFont::Parse(std::string_view json) {
    const Value text = ParseJson(json);
    auto description = ReadAs<Description>(text);
    if (!(description.height > 0)) text.Fail("a \"height\" above 0");
    auto font = std::make_shared<SpriteFont>();
    font->m_height = description.height;
    font->m_spacing = description.spacing;
    font->m_tallest = 0;
    for (auto& [character, sprite] : description.sprites) {
        if (Utf8::Length(character) != 1 || !sprite)
            text["sprites"].Fail(Str("a sprite for one character, not for \"", character, "\""));
        font->m_tallest = std::max(font->m_tallest, sprite->size.y);
        size_t at = 0;
        font->m_sprites[Utf8::Next(character, at)] = std::move(sprite);
    }
    return font;
}

float SpriteFont::Advance(char32_t character, FontStyle) {
    const auto found = m_sprites.find(character);
    return found == m_sprites.end() ? 0 : (found->second->size.x + m_spacing) / m_height;
}

Font::Picture SpriteFont::Draw(char32_t character, const Pen& pen) {
    const auto found = m_sprites.find(character);
    if (found == m_sprites.end() || pen.edge > 0) return {};
    const Sprite& sprite = *found->second;
    const Vec2 whole = sprite.texture->Size();
    const float scale = pen.size / m_height;
    const Rect& p = sprite.pixels;
    const Rect& s = sprite.shown;
    return {sprite.texture.get(),
            {p.x / whole.x, p.y / whole.y, p.width / whole.x, p.height / whole.y},
            {s.x * scale + pen.shift, s.y * scale, s.width * scale, s.height * scale}};
}
