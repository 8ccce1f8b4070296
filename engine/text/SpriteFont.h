#pragma once
#include "engine/render/Sprite.h"
#include "engine/text/Font.h"
#include <map>

/// A font whose characters are sprites, such as the numbers of a battle. It lacks most characters, and draws nothing
/// for them.
class SpriteFont : public Font {
public:
    /// From the text of a "*.font.json".
    static std::shared_ptr<SpriteFont> Parse(std::string_view json);

    float Advance(char32_t character, FontStyle style) override;
    float LineHeight() const override { return m_tallest / m_height; }
    float Middle() const override { return m_tallest / m_height / 2; }
    /// Sprites have their edges painted on and get no other ones.
    Picture Draw(char32_t character, const Pen& pen) override;

private:
    std::map<char32_t, std::shared_ptr<Sprite>> m_sprites;
    float m_height = 1, m_tallest = 1; // units that make a text's size, and those of the tallest sprite
    float m_spacing = 0;
};
