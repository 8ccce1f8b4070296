#pragma once
#include "engine/render/Texture.h"
#include <map>

/// A picture cut out of a texture, with its size in units, whatever its pixels.
class Sprite : public Asset {
public:
    /// Nine-slice margins, in units.
    struct Border {
        float left = 0, top = 0, right = 0, bottom = 0;
        bool operator==(const Border&) const = default;
    };

    /// The whole texture as one picture.
    static std::shared_ptr<Sprite> Whole(std::shared_ptr<Texture> texture);

    std::shared_ptr<Texture> texture;
    Rect pixels; // in the texture, counted from its upper left corner
    Vec2 size;   // of the full picture
    Rect shown;  // what of it the pixels hold; the rest is transparent
    Border border;
    Vec2 pivot{0.5f, 0.5f};

    size_t MemorySize() const override { return 0; } // its texture counts
};

/// Many sprites in one texture. Each of them keeps the whole sheet.
class SpriteSheet : public Asset {
public:
    /// From the text of a "*.sheet.json".
    static std::shared_ptr<SpriteSheet> Parse(std::string_view json, std::shared_ptr<Texture> texture);
    /// Null when the sheet has none of that name.
    static std::shared_ptr<Sprite> Find(const std::shared_ptr<SpriteSheet>& sheet, std::string_view name);
    /// In the order of the text.
    const std::vector<std::string>& Names() const { return m_names; }

private:
    std::vector<std::string> m_names;
    std::map<std::string, Sprite, std::less<>> m_sprites;
};
