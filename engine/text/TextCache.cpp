#include "engine/text/TextCache.h"
#include "engine/object/Engine.h"
#include "engine/object/Guard.h"
#include "engine/object/Service.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/Text.h"
#include "engine/text/TextEffect.h"

namespace {
// How much two scales may differ and still count as equal. From one frame to the next, only rounding errors are
// allowed. Between a drawn character and the pixels that it covers, even a long line must stay aligned.
constexpr float StillTolerance = 2e-5f, PixelTolerance = 1e-4f;
bool IsSame(float a, float b, float tolerance) { return std::abs(a - b) <= b * tolerance; }

struct CachePool {
    std::vector<std::unique_ptr<TextCache>> texts;
    size_t next = 0;
    int64_t frame = 0, frameBefore = 0; // the last two in which texts were needed
    std::vector<Ref<Scenode>> growing;  // texts whose scale was another one in the frame before
};

// Texts whose scale no longer changes are drawn once more, with sharper characters.
const bool s_joined = [] {
    Engine::Layout.Add([] {
        for (const Ref<Scenode>& node : std::exchange(Service<CachePool>().growing, {}))
            if (node) node->Touch();
    });
    return true;
}();
}

TextCache& TextCache::Of(const Text& text, int& place) {
    CachePool& pool = Service<CachePool>();
    if (pool.frame != Clock::Frame()) pool.frameBefore = std::exchange(pool.frame, Clock::Frame());
    const auto mine = [&] {
        return static_cast<size_t>(place) < pool.texts.size() && pool.texts[place]->m_owner == &text;
    };
    if (!mine()) {
        constexpr int Looks = 8;
        place = -1;
        for (int i = 0; i < Looks && !pool.texts.empty() && place < 0; ++i) {
            pool.next = (pool.next + 1) % pool.texts.size();
            if (pool.texts[pool.next]->m_lastUse < pool.frameBefore) place = static_cast<int>(pool.next);
        }
        if (place < 0) {
            place = static_cast<int>(pool.texts.size());
            pool.texts.push_back(std::make_unique<TextCache>());
        }
        TextCache& taken = *pool.texts[place];
        taken.m_owner = &text;
        taken.m_version = 0;
        taken.m_lastPerUnit = 0;
    }
    pool.texts[place]->m_lastUse = Clock::Frame();
    return *pool.texts[place];
}

const TextLayout& TextCache::Layout(const Text& text) {
    const TextStyle& style = text.Style();
    Vec2 room = text.Area().Size();
    if (!style.wrap && !style.fit) room.x = 0;
    if (!style.truncate && !style.fit) room.y = 0;
    const Font* font = &style.UsedFont();
    if (m_version != text.Version() || m_room != room || m_font != font) {
        m_layout.Arrange(TextEffect::WordsOf(text), style, room);
        m_version = text.Version();
        m_room = room;
        m_font = font;
        m_hasQuads = false;
    }
    return m_layout;
}

TextCache::Pixels TextCache::Measure(const Painter& painter) {
    constexpr float Way = 100, Nearly = 0.02f;
    const Vec2 origin = painter.ToPixel({}), right = painter.ToPixel({Way, 0}) - origin,
               up = painter.ToPixel({0, Way}) - origin;
    Pixels pixels{up.Length() / Way};
    pixels.straight = std::abs(right.y) < Nearly && std::abs(up.x) < Nearly && std::abs(right.x - up.y) < Nearly;
    if (pixels.straight)
        pixels.shift = Vec2{std::round(origin.x) - origin.x, std::round(origin.y) - origin.y} * (1 / pixels.perUnit);
    return pixels;
}

float TextCache::ChooseScale(const Text& text, float perUnit) {
    // While the scale stays the same, characters are drawn for exactly the pixels that they cover. While it changes,
    // the present pictures are used as long as they look good, and then those of the next power of two, so that no
    // frame has to draw all characters anew.
    const float last = std::exchange(m_lastPerUnit, perUnit);
    if (last == 0 || IsSame(perUnit, last, StillTolerance))
        return IsSame(perUnit, m_scale, PixelTolerance) ? m_scale : perUnit;
    Service<CachePool>().growing.push_back(text.Node());
    if (perUnit < m_scale * 1.2f && perUnit > m_scale * 0.55f) return m_scale;
    return std::exp2(std::ceil(std::log2(perUnit / 1.2f)));
}

void TextCache::Paint(const Text& text, Color color, Painter& painter) {
    const Pixels pixels = Measure(painter);
    if (!(pixels.perUnit > 0) || !std::isfinite(pixels.perUnit)) return;
    Layout(text);
    const float scale = ChooseScale(text, pixels.perUnit);
    const auto paint = [&](float opacity) {
        PaintQuads(text, {color.r, color.g, color.b, opacity}, pixels, scale, painter);
    };
    // While a text fades, what lies below its characters must not shine through them.
    const bool isAlone = text.Edge().width <= 0 && text.Shadow().offset == Vec2();
    if (isAlone || color.a >= 1)
        paint(color.a);
    else
        painter.AsOne(color.a, paint);
}

void TextCache::PaintQuads(const Text& text, Color color, const Pixels& pixels, float scale, Painter& painter) {
    const bool straight = pixels.straight && IsSame(pixels.perUnit, scale, PixelTolerance);
    const bool changing = std::ranges::any_of(text.Node().Components(), [](const auto& component) {
        return component->IsAwake() && dynamic_cast<TextEffect*>(component.get());
    });
    if (!m_hasQuads || changing || m_scale != scale || m_straight != straight || m_area != text.Area() ||
        m_color != color || m_atlasGeneration != GlyphAtlas::Shared().Generation())
        MakeQuads(text, color, scale, straight);
    m_hasQuads = !changing;
    Move((straight ? pixels.shift : Vec2()) - m_shift);

    const bool grey = text.IsGrey();
    size_t start = 0;
    for (const Part& part : m_parts) {
        GlyphAtlas::Shared().Use(part.texture);
        painter.Quads({part.texture, Blend::Normal, grey}, std::span(m_corners).subspan(start, part.end - start));
        start = part.end;
    }
}

void TextCache::MakeQuads(const Text& text, Color color, float scale, bool straight) {
    m_scale = scale;
    m_straight = straight;
    m_area = text.Area();
    m_color = color;
    m_shift = {};
    m_corners.clear();
    m_parts.clear();

    static std::vector<TextGlyph> glyphs; // its memory serves all texts
    glyphs = m_layout.Glyphs();
    const Vec2 corner{m_area.x, m_area.y}, anchor = corner + m_area.Size() * PartsOf(text.Style().align);
    for (TextGlyph& glyph : glyphs) {
        glyph.at += anchor;
        if (straight && !glyph.hidden) { // lines begin on whole pixels
            const float start = (m_layout.Lines()[glyph.line].left + anchor.x) * scale;
            glyph.at.x += (std::round(start) - start) / scale;
        }
        if (glyph.color)
            glyph.color->a *= color.a;
        else
            glyph.color = color;
    }
    for (const auto& component : text.Node().Components())
        if (auto* effect = dynamic_cast<TextEffect*>(component.get()); effect && effect->IsAwake())
            Guard("OnGlyphs", [&] { effect->OnGlyphs(glyphs); });

    Font& font = text.Style().UsedFont();
    const TextEdge& edge = text.Edge();
    const TextShadow& shadow = text.Shadow();
    const auto addLayer = [&](float edgeWidth, Vec2 offset, const Color* layerColor) {
        for (const TextGlyph& glyph : glyphs) {
            if (glyph.hidden || glyph.size <= 0) continue;
            const float size = glyph.size * scale;
            Font::Pen pen{glyph.style, size, edgeWidth / 2 * size};
            Vec2 at = (glyph.at + offset) * scale;
            if (straight) {
                pen.shift = at.x - std::floor(at.x);
                at = {std::floor(at.x), std::round(at.y)};
            }
            const Font::Picture picture = font.Draw(glyph.character, pen);
            if (!picture.texture) continue;
            Color shown = glyph.color.value_or(color);
            if (layerColor) shown = {layerColor->r, layerColor->g, layerColor->b, layerColor->a * shown.a};
            AddQuad(picture, at, scale, shown);
        }
    };
    if (shadow.offset != Vec2()) addLayer(edge.width, shadow.offset, &shadow.color);
    if (edge.width > 0) addLayer(edge.width, {}, &edge.color);
    addLayer(0, {}, nullptr);
    m_atlasGeneration = GlyphAtlas::Shared().Generation();
}

void TextCache::AddQuad(const Font::Picture& picture, Vec2 at, float scale, Color color) {
    const float left = (at.x + picture.ink.x) / scale, right = (at.x + picture.ink.Right()) / scale,
                bottom = (at.y + picture.ink.y) / scale, top = (at.y + picture.ink.Top()) / scale;
    const Rect& part = picture.part;
    m_corners.push_back({{left, top}, {part.x, part.y}, color});
    m_corners.push_back({{right, top}, {part.Right(), part.y}, color});
    m_corners.push_back({{right, bottom}, {part.Right(), part.Top()}, color});
    m_corners.push_back({{left, bottom}, {part.x, part.Top()}, color});
    if (m_parts.empty() || m_parts.back().texture != picture.texture) m_parts.push_back({picture.texture, 0});
    m_parts.back().end = m_corners.size();
}

void TextCache::Move(Vec2 way) {
    if (std::abs(way.x) + std::abs(way.y) < 1e-4f) return;
    for (Painter::Corner& corner : m_corners) corner.at += way;
    m_shift += way;
}
