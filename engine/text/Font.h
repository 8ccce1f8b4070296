#pragma once
#include "engine/assets/Asset.h"
#include "engine/object/Describe.h"
#include "engine/object/Math.h"
#include <string_view>

class Texture;

enum class FontStyle : uint8_t { Normal, Bold, Italic, BoldAndItalic };
DESCRIBE_ENUM(FontStyle, Normal, Bold, Italic, BoldAndItalic)
constexpr bool IsBold(FontStyle style) { return style == FontStyle::Bold || style == FontStyle::BoldAndItalic; }
constexpr bool IsItalic(FontStyle style) { return style == FontStyle::Italic || style == FontStyle::BoldAndItalic; }

/// The shapes of characters. Lengths are parts of the size that a text is set in, unless they are pixels.
class Font : public Asset {
public:
    /// The font of texts that name none: Noto Sans CJK SC, unless the game chooses another.
    static const std::shared_ptr<Font>& Default();
    static void SetDefault(std::shared_ptr<Font> font);
    /// A family that is installed on this machine, by its full name; null when it is not.
    static std::shared_ptr<Font> Installed(std::string_view family);

    /// From one character's start to the next one's.
    virtual float Advance(char32_t character, FontStyle style) = 0;
    /// From one line to the next.
    virtual float LineHeight() const = 0;
    /// How high the middle of characters lies above the baseline.
    virtual float Middle() const = 0;

    /// How a character is to be drawn. Lengths are pixels.
    struct Pen {
        FontStyle style = FontStyle::Normal;
        float size = 0;
        float edge = 0;  // thickens the outline to all sides
        float shift = 0; // how far right of a whole pixel the character starts, up to 1
    };
    /// A character as it lies ready in a texture, which lives as long as the font.
    struct Picture {
        const Texture* texture = nullptr; // none for what shows nothing, such as a space
        Rect part;                        // of the texture, from its upper left corner, 0 to 1
        Rect ink;                         // in pixels, about the whole pixel where the character starts
    };
    virtual Picture Draw(char32_t character, const Pen& pen) = 0;
};

/// In data, a font is the name of an asset or of an installed family.
void ReadValue(const Value& from, std::shared_ptr<Font>& to);
