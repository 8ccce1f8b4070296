/*
 * Opens font files with FreeType and turns their characters into pictures. Advance and Draw pick a
 * face by style, look the character up through Find, and hand it to the font from Next when the
 * face has no glyph for it. Draw then packs everything that changes the pixels into a key and asks
 * the shared GlyphAtlas for it. Only when the atlas has nothing under that key does Render draw
 * the outline, so whatever Render depends on must be in the key.
 */
#include "engine/text/FaceFont.h"
#include "engine/text/FontFiles.h"
#include "engine/text/GlyphAtlas.h"
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

namespace {
// How a drawn character differs from the face's own shape. These bits are added to the face's id.
enum Change : uint32_t { Thickened = 1, Slanted = 2, ChangeCount = 4 };

// Bounds what Render draws and what the atlas must hold. In 64ths of a pixel it is 16384, which
// fits the 16 bits of a key.
constexpr float LargestSize = 256; // in pixels
constexpr std::string_view SignsFamily = "Symbola";

// One library serves all faces and the stroker. It is made at first use; if that throws, the next
// call tries again.
FT_Library Library() {
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made)) throw std::runtime_error("fonts can't be read on this machine");
        return made;
    }();
    return library;
}

// Ids go up in steps of 4 (4, 8, 12), which leaves the two low bits free for Thickened and
// Slanted.
uint32_t NewFaceId() {
    static uint32_t last = 0;
    return last += ChangeCount;
}

GlyphAtlas::Drawing Take(const FT_Bitmap& bitmap, int left, int top) {
    GlyphAtlas::Drawing drawing{left, top, int(bitmap.width), int(bitmap.rows)};
    drawing.pixels.resize(size_t(bitmap.width) * bitmap.rows);
    // Rows are copied one at a time because pitch, the distance between rows in FreeType's buffer,
    // can differ from the width, while a Drawing has no padding.
    for (unsigned row = 0; row < bitmap.rows; ++row)
        std::copy_n(bitmap.buffer + std::ptrdiff_t(row) * bitmap.pitch, bitmap.width,
                    drawing.pixels.data() + size_t(row) * bitmap.width);
    return drawing;
}

/// The character as it stands, or the room around it that its edge fills; empty when the font file is damaged there.
GlyphAtlas::Drawing Render(FT_Face face, const GlyphAtlas::Key& key) {
    // At 72 dots per inch a point is a pixel, so the key's 64ths of a pixel can be passed on
    // unchanged.
    FT_Set_Char_Size(face, 0, key.size, 72, 72);
    // Light hinting sets horizontal strokes on pixel rows and leaves all widths alone.
    if (FT_Load_Glyph(face, key.glyph, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT)) return {};
    FT_GlyphSlot slot = face->glyph;
    if (slot->format != FT_GLYPH_FORMAT_OUTLINE) return {};
    // The strength grows with the size: at 48 pixels, 3072 / 24 = 128, which is two pixels.
    if (key.face & Thickened) FT_Outline_Embolden(&slot->outline, key.size / 24);
    if (key.face & Slanted) {
        // In 16.16 fixed point 0x3800 is about 0.22, so a point 100 units above the baseline moves
        // 22 to the right.
        const FT_Matrix slant{0x10000, 0x3800, 0, 0x10000};
        FT_Outline_Transform(&slot->outline, &slant);
    }
    if (key.shift) FT_Outline_Translate(&slot->outline, key.shift, 0);
    if (key.edge == 0) {
        if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL)) return {};
        return Take(slot->bitmap, slot->bitmap_left, slot->bitmap_top);
    }

    static const FT_Stroker stroker = [] {
        FT_Stroker made = nullptr;
        FT_Stroker_New(Library(), &made);
        return made;
    }();
    // The stroker is shared between calls, so its radius has to be set anew for each edge.
    FT_Stroker_Set(stroker, key.edge, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Glyph glyph = nullptr;
    if (FT_Get_Glyph(slot, &glyph)) return {};
    GlyphAtlas::Drawing drawing;
    // Both calls replace the glyph and free the old one when they succeed. After a failure the
    // variable still holds the previous glyph, so a single FT_Done_Glyph is right in each case.
    if (!FT_Glyph_StrokeBorder(&glyph, stroker, false, true) &&
        !FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true)) {
        const auto* image = reinterpret_cast<FT_BitmapGlyph>(glyph);
        drawing = Take(image->bitmap, image->left, image->top);
    }
    FT_Done_Glyph(glyph);
    return drawing;
}
}

std::shared_ptr<FaceFont> FaceFont::Read(std::string bytes) {
    auto font = std::make_shared<FaceFont>();
    // FreeType reads from this memory without copying it, so the bytes must be in their final
    // place before the face is opened and stay unchanged until it is closed.
    font->m_bytes = std::move(bytes);
    const auto* data = reinterpret_cast<const FT_Byte*>(font->m_bytes.data());
    if (FT_New_Memory_Face(Library(), data, static_cast<FT_Long>(font->m_bytes.size()), 0, &font->m_normal.face))
        throw std::runtime_error("this is no font, or a damaged one");
    if (!FT_IS_SCALABLE(font->m_normal.face)) throw std::runtime_error("this font has no outlines");
    font->m_normal.id = NewFaceId();
    return font;
}

std::shared_ptr<FaceFont> FaceFont::FindInstalled(std::string_view family) {
    const FontFamilyFiles files = FontFamilyFiles::Find(family);
    auto font = std::make_shared<FaceFont>();
    // A face that is missing or can't be opened stays null and gets no id.
    const auto open = [](const FontFilePlace& place, Face& face) {
        if (!place.IsFound() || FT_New_Face(Library(), place.path.c_str(), place.index, &face.face)) return;
        face.id = NewFaceId();
    };
    open(files.normal, font->m_normal);
    open(files.bold, font->m_bold);
    // A bold face alone is not enough, since FaceFor falls back on the normal one.
    if (!font->m_normal.face) return nullptr;
    font->SetName(std::string(family));
    return font;
}

// Members are destroyed after this body, so m_bytes still exists while the faces that read from it
// are closed.
FaceFont::~FaceFont() {
    for (const FT_Face face : {m_normal.face, m_bold.face})
        if (face) FT_Done_Face(face);
}

// Looks each character up once per face, and remembers missing ones too, as glyph 0. The advance
// comes in font units: 500 of 1000 units per em becomes 0.5. The returned reference survives later
// insertions, as unordered_map doesn't move its elements.
const FaceFont::Shape& FaceFont::Find(Face& face, char32_t character) {
    const auto known = face.shapes.find(character);
    if (known != face.shapes.end()) return known->second;
    Shape shape{FT_Get_Char_Index(face.face, character), 0};
    FT_Fixed advance = 0;
    if (!FT_Get_Advance(face.face, shape.glyph, FT_LOAD_NO_SCALE, &advance))
        shape.advance = static_cast<float>(advance) / face.face->units_per_EM;
    return face.shapes.emplace(character, shape).first->second;
}

// The search goes from any other font to the default one, then to the signs, then ends, so Advance
// and Draw can't call each other in a circle.
Font* FaceFont::Next() const {
    // The default font lacks only signs and emoji.
    const std::shared_ptr<Font> usual = Default(), signs = Installed(SignsFamily);
    if (signs.get() == this) return nullptr;
    return usual.get() == this ? signs.get() : usual.get();
}

// When no further font is left, the width of glyph 0, the face's sign for a missing character, is
// used.
float FaceFont::Advance(char32_t character, FontStyle style) {
    const Shape& shape = Find(FaceFor(style), character);
    Font* next = shape.glyph == 0 ? Next() : nullptr;
    return next ? next->Advance(character, style) : shape.advance;
}

Font::Picture FaceFont::Draw(char32_t character, const Pen& pen) {
    Face& face = FaceFor(pen.style);
    const Shape& shape = Find(face, character);
    if (Font* next = shape.glyph == 0 ? Next() : nullptr) return next->Draw(character, pen);

    // Very large characters are enlarged pictures.
    const float zoom = std::max(1.0f, pen.size / LargestSize), size = pen.size / zoom;
    // Small ones keep even distances only when they may start between two pixels.
    const float steps = size < 40 ? 4 : 1;
    // A shift of 0.3 becomes 0.25 in a small size. 0.9 becomes 1, which is a whole pixel: it moves
    // the ink and leaves 0 for the key, so at most four variants of a character are drawn.
    const float shift = std::round(pen.shift * steps) / steps, whole = std::floor(shift);
    const auto parts = [](float pixels) { return static_cast<uint16_t>(std::lround(pixels * 64)); };
    GlyphAtlas::Key key{face.id, shape.glyph, parts(size), parts(std::min(pen.edge / zoom, size)),
                        parts(shift - whole)};
    // Only a bold style without a bold face is thickened artificially.
    if (IsBold(pen.style) && &face == &m_normal) key.face |= Thickened;
    if (IsItalic(pen.style)) key.face |= Slanted;

    GlyphAtlas& atlas = GlyphAtlas::Shared();
    const Picture* ready = atlas.Find(key);
    // This is a copy, because the atlas entry must stay free of the zoom and the whole pixel that
    // are applied below.
    Picture picture = ready ? *ready : atlas.Add(key, Render(face.face, key));
    const Rect& ink = picture.ink;
    picture.ink = {ink.x * zoom + whole, ink.y * zoom, ink.width * zoom, ink.height * zoom};
    return picture;
}

// This is 0 for an installed font, which FreeType reads from its file.
size_t FaceFont::MemorySize() const { return m_bytes.size(); }
