#pragma once
#include "engine/text/Font.h"
#include <unordered_map>

struct FT_FaceRec_;

/// A font out of font files: one for normal characters and, where the family has it, one for bold ones.
class FaceFont : public Font {
public:
    /// From the bytes of a font file. Throws for a broken one.
    static std::shared_ptr<FaceFont> Read(std::string bytes);
    /// From files in the usual folders of this machine; null when none of them belongs to the family.
    static std::shared_ptr<FaceFont> FindInstalled(std::string_view family);
    ~FaceFont() override;

    float Advance(char32_t character, FontStyle style) override;
    float LineHeight() const override { return 1.4f; }
    float Middle() const override { return 0.38f; } // of Chinese characters; capitals and digits have it there too
    Picture Draw(char32_t character, const Pen& pen) override;
    size_t MemorySize() const override;

private:
    struct Shape {
        uint32_t glyph;
        float advance;
    };
    struct Face {
        FT_FaceRec_* face = nullptr;
        uint32_t id = 0;
        std::unordered_map<char32_t, Shape> shapes;
    };

    Face& FaceFor(FontStyle style) { return IsBold(style) && m_bold.face ? m_bold : m_normal; }
    static const Shape& Find(Face& face, char32_t character);
    /// The font that draws the characters that this one lacks, or null.
    Font* Next() const;

    std::string m_bytes; // of a font that is no file of this machine
    Face m_normal, m_bold;
};
