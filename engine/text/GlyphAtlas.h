#pragma once
#include "engine/render/Texture.h"
#include "engine/text/Font.h"
#include <unordered_map>

/// Characters that were drawn once, side by side in a few textures. When those are full, the one that has not been seen
/// for the longest time is emptied.
class GlyphAtlas {
public:
    static GlyphAtlas& Shared();

    /// Which character of which face, and how it was drawn.
    struct Key {
        uint32_t face, glyph;
        uint16_t size, edge, shift; // in 64th of a pixel
        bool operator==(const Key&) const = default;
    };
    /// What was drawn: rows of coverage from the top, and where the upper left corner lies about the starting point.
    struct Drawing {
        int left = 0, top = 0, width = 0, height = 0;
        std::vector<uint8_t> pixels;
    };

    /// Null when it has to be drawn (again).
    const Font::Picture* Find(const Key& key);
    const Font::Picture& Add(const Key& key, const Drawing& drawing);
    /// Keeps what lies in the texture through this frame.
    void Use(const Texture* texture);

    /// How many characters have been drawn since the start.
    int DrawnCount() const { return m_drawn; }
    /// Rises when pictures are no longer where they were.
    int Generation() const { return m_generation; }

private:
    struct Shelf {
        int y, height, x;
    };
    struct Page {
        std::shared_ptr<Texture> texture;
        std::vector<Shelf> shelves;
        int64_t lastUse = 0;
    };
    struct Entry {
        Font::Picture picture;
        int page;
    };
    struct Hash {
        size_t operator()(const Key& key) const;
    };

    /// Finds room on a page, or fails.
    static std::optional<std::pair<int, int>> Place(Page& page, int width, int height);
    Page& EmptyPage();

    std::vector<Page> m_pages;
    std::unordered_map<Key, Entry, Hash> m_entries;
    int m_drawn = 0, m_generation = 0;
};
