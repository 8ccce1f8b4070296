/*
 * Packs drawn characters into texture pages and remembers where each one lies. A caller asks Find
 * first and calls Add with a fresh drawing when that gives null. Add looks for room with Place and
 * gets a page from EmptyPage when there is none. Each page notes the frame of its last use, and a
 * page used in the current frame is never emptied.
 */
#include "engine/text/GlyphAtlas.h"
#include "engine/object/Clock.h"
#include "engine/object/Service.h"

namespace {
constexpr int PageWidth = 1024, PageHeight = 2048;
constexpr size_t UsualPages = 4; // there are more when a single frame needs them
constexpr int Gap = 1;           // keeps neighbours out of each other when they are drawn scaled
}

GlyphAtlas& GlyphAtlas::Shared() { return Service<GlyphAtlas>(); }

// The multiplications carry differences into the high bits, and the shift brings them down again
// for tables that look at the low ones.
size_t GlyphAtlas::Hash::operator()(const Key& key) const {
    const uint64_t bits = (uint64_t(key.face) << 32 | key.glyph) * 0x9E3779B97F4A7C15 ^
                          (uint64_t(key.size) << 32 | uint64_t(key.edge) << 16 | key.shift) * 0xC2B2AE3D27D4EB4F;
    return bits ^ bits >> 29;
}

// Finding a picture also marks its page as used in this frame. The pointer holds until the entry
// is erased with its page or replaced.
const Font::Picture* GlyphAtlas::Find(const Key& key) {
    const auto found = m_entries.find(key);
    if (found == m_entries.end()) return nullptr;
    if (found->second.page >= 0) m_pages[found->second.page].lastUse = Clock::Frame();
    return &found->second.picture;
}

const Font::Picture& GlyphAtlas::Add(const Key& key, const Drawing& drawing) {
    ++m_drawn;
    // A character without pixels needs no room. Page -1 matches no page, so its entry survives
    // every emptying.
    if (drawing.pixels.empty()) return m_entries.insert_or_assign(key, Entry{{}, -1}).first->second.picture;

    const int width = drawing.width + Gap, height = drawing.height + Gap;
    if (width > PageWidth || height > PageHeight) throw std::runtime_error("a character is too large to be drawn");
    std::optional<std::pair<int, int>> place;
    Page* page = nullptr;
    // Tries the newest page first. The loop ends as soon as there is a place, so page still points
    // to where it was found.
    for (size_t i = m_pages.size(); i-- > 0 && !place;) place = Place(*(page = &m_pages[i]), width, height);
    if (!place) place = Place(*(page = &EmptyPage()), width, height);

    const auto [x, y] = *place;
    page->lastUse = Clock::Frame();
    page->texture->Write(x, y, drawing.width, drawing.height, drawing.pixels);
    // With the gap around it, so that it fades out softly where it is turned or scaled.
    const Rect spot(x - Gap, y - Gap, drawing.width + 2 * Gap, drawing.height + 2 * Gap);
    const Vec2 whole = page->texture->Size();
    // The ink's y points up from the baseline to the lower edge: with top 10 and height 12 it is
    // 10 - 12 - 1 = -3.
    const Font::Picture picture{
        page->texture.get(),
        {spot.x / whole.x, spot.y / whole.y, spot.width / whole.x, spot.height / whole.y},
        {float(drawing.left - Gap), float(drawing.top - drawing.height - Gap), spot.width, spot.height}};
    // The index is kept rather than the pointer, because pages move when the list grows.
    const Entry entry{picture, static_cast<int>(page - m_pages.data())};
    return m_entries.insert_or_assign(key, entry).first->second.picture;
}

// Pictures that are drawn again without going through Find need this, or their page counts as
// unused and may be emptied.
void GlyphAtlas::Use(const Texture* texture) {
    for (Page& page : m_pages)
        if (page.texture.get() == texture) page.lastUse = Clock::Frame();
}

std::optional<std::pair<int, int>> GlyphAtlas::Place(Page& page, int width, int height) {
    // On a shelf that is hardly higher, or on a new one.
    Shelf* best = nullptr;
    // A height of 20 accepts shelves from 20 to 27 high (20 * 5 / 4 + 2), and the lowest of them
    // wastes the least.
    for (Shelf& shelf : page.shelves)
        if (shelf.height >= height && shelf.height <= height * 5 / 4 + 2 && shelf.x + width <= PageWidth)
            if (!best || shelf.height < best->height) best = &shelf;
    if (!best) {
        const int y = page.shelves.empty() ? Gap : page.shelves.back().y + page.shelves.back().height;
        if (y + height > PageHeight) return std::nullopt;
        best = &page.shelves.emplace_back(Shelf{y, height, Gap});
    }
    return std::pair(std::exchange(best->x, best->x + width), best->y);
}

// Up to UsualPages it just adds a page. After that it empties the oldest, unless even that one was
// used in this frame. Entries, shelves and pixels must go together, and the raised generation
// tells holders of old pictures that these no longer fit.
GlyphAtlas::Page& GlyphAtlas::EmptyPage() {
    if (m_pages.size() >= UsualPages) {
        Page& oldest = *std::ranges::min_element(m_pages, {}, &Page::lastUse);
        if (oldest.lastUse != Clock::Frame()) {
            const int index = static_cast<int>(&oldest - m_pages.data());
            std::erase_if(m_entries, [&](const auto& entry) { return entry.second.page == index; });
            oldest.shelves.clear();
            oldest.texture->Write(0, 0, PageWidth, PageHeight, std::vector<uint8_t>(PageWidth * PageHeight));
            ++m_generation;
            return oldest;
        }
    }
    return m_pages.emplace_back(Page{std::make_shared<Texture>(PageWidth, PageHeight, Texture::Format::Coverage)});
}
