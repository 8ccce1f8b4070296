/*
 * Finds the files of a font family by reading as little of them as possible. FilesLike collects
 * files whose names resemble the family's, FontsIn lists the fonts inside each one, and EachName
 * reads their family and style names. Find compares those with the wanted family and stops as soon
 * as it has a normal and a bold face.
 */
#include "engine/text/FontFiles.h"
#include "engine/device/Files.h"
#include "engine/object/Guard.h"
#include "engine/text/Utf8.h"
#include <fstream>

namespace {
/// Numbers and texts out of a font file, which stores them with the high byte first. Past its end everything is 0.
class FontFileReader {
public:
    explicit FontFileReader(const std::string& path) : m_file(path, std::ios::binary) {}

    // The bytes 01 02 give 1 * 256 + 2 = 258. Four bytes are the most that fit the result.
    uint32_t Number(uint32_t at, int bytes) {
        uint32_t number = 0;
        for (const char byte : Bytes(at, bytes)) number = number << 8 | static_cast<unsigned char>(byte);
        return number;
    }
    // Each character is stored in two bytes; an odd byte at the end is dropped.
    std::string Text(uint32_t at, uint32_t bytes) {
        const std::string pairs = Bytes(at, bytes);
        std::string text;
        for (size_t i = 0; i + 1 < pairs.size(); i += 2)
            Utf8::Append(text, static_cast<unsigned char>(pairs[i]) << 8 | static_cast<unsigned char>(pairs[i + 1]));
        return text;
    }

private:
    std::string Bytes(uint32_t at, uint32_t count) {
        std::string bytes(count, '\0');
        // A read past the end leaves the stream in a failed state, in which every later seek and
        // read would fail too. What could not be read stays 0 from the line above.
        m_file.clear();
        m_file.seekg(at);
        m_file.read(bytes.data(), count);
        return bytes;
    }
    std::ifstream m_file;
};

/// Where the fonts of a file begin.
std::vector<uint32_t> FontsIn(FontFileReader& file) {
    constexpr uint32_t Collection = 0x74746366; // "ttcf"
    // A file that is no collection holds one font, which begins at its start.
    if (file.Number(0, 4) != Collection) return {0};
    // The limit keeps a damaged count from asking for a huge list.
    std::vector<uint32_t> fonts(std::min(file.Number(8, 4), 100u));
    for (uint32_t i = 0; i < fonts.size(); ++i) fonts[i] = file.Number(12 + 4 * i, 4);
    return fonts;
}

/// Calls with (kind, text) for the names of a font: kind 1 is its family, 2 its style.
template<class Call> void EachName(FontFileReader& file, uint32_t font, Call&& call) {
    constexpr uint32_t Names = 0x6E616D65; // "name"
    const uint32_t tables = file.Number(font + 4, 2);
    for (uint32_t i = 0; i < tables; ++i) {
        // The list of tables follows 12 bytes of header, with 16 bytes for each table.
        const uint32_t table = font + 12 + 16 * i;
        if (file.Number(table, 4) != Names) continue;
        // The table's place counts from the start of the file, even within a collection, so font
        // is not added here.
        const uint32_t start = file.Number(table + 8, 4), texts = start + file.Number(start + 4, 2);
        const uint32_t count = file.Number(start + 2, 2);
        // Each name takes 12 bytes: its platform at 0, its kind at 6, the length of its text at 8
        // and the text's place at 10. A kind can occur several times, once per language.
        for (uint32_t name = start + 6; name < start + 6 + 12 * count; name += 12) {
            constexpr uint32_t Unicode = 3;
            const uint32_t kind = file.Number(name + 6, 2);
            if (file.Number(name, 2) == Unicode && (kind == 1 || kind == 2))
                call(kind, file.Text(texts + file.Number(name + 10, 2), file.Number(name + 8, 2)));
        }
        return;
    }
}

// Makes names comparable: "NotoSansCJK-Regular.ttc" becomes "notosanscjkregular.ttc", which shares
// its first 11 letters with "notosanscjksc".
std::string Letters(std::string_view name) {
    std::string letters = Lower(name);
    std::erase_if(letters, [](char c) { return c == ' ' || c == '-' || c == '_'; });
    return letters;
}

/// The font files of this machine whose names begin like the family's, the most similar first.
std::vector<std::string> FilesLike(std::string_view family) {
    std::vector<std::string> folders{"/usr/share/fonts",      "/usr/local/share/fonts", "/system/fonts",
                                     "/System/Library/Fonts", "/Library/Fonts",         "C:/Windows/Fonts"};
    if (const char* home = std::getenv("HOME")) folders.push_back(Str(home, "/.local/share/fonts"));

    // This many letters must agree at the start, so a family with a shorter name finds no files.
    constexpr std::ptrdiff_t Likeness = 4;
    const std::string wanted = Letters(family);
    std::vector<std::pair<std::ptrdiff_t, std::string>> files;
    const auto look = [&](const std::string& folder) {
        for (const std::string& file : Files::ListAll(folder)) {
            const std::string name = Letters(std::string_view(file).substr(file.rfind('/') + 1));
            if (!name.ends_with(".ttf") && !name.ends_with(".otf") && !name.ends_with(".ttc")) continue;
            // Counts the equal letters at the start. The count is stored negated so that plain
            // sorting puts the most similar first, and equal ones in order of their paths.
            const std::ptrdiff_t alike = std::ranges::mismatch(wanted, name).in1 - wanted.begin();
            if (alike >= Likeness) files.emplace_back(-alike, Str(folder, "/", file));
        }
    };
    for (const std::string& folder : folders) Guard("fonts", [&] { look(folder); }); // some may be closed to us
    std::ranges::sort(files);

    std::vector<std::string> paths;
    for (auto& [alike, path] : files) paths.push_back(std::move(path));
    return paths;
}
}

FontFamilyFiles FontFamilyFiles::Find(std::string_view family) {
    FontFamilyFiles found;
    for (const std::string& path : FilesLike(family)) {
        FontFileReader file(path);
        const std::vector<uint32_t> fonts = FontsIn(file);
        for (size_t i = 0; i < fonts.size(); ++i) {
            bool ours = false;
            std::string style;
            // The family may match in any language, but the style is the first one that isn't
            // empty.
            EachName(file, fonts[i], [&](uint32_t kind, std::string name) {
                if (kind == 1)
                    ours |= name == family;
                else if (style.empty())
                    style = std::move(name);
            });
            FontFilePlace& place = style == "Bold" ? found.bold : found.normal;
            // Other styles, such as Light, would otherwise land in the normal place.
            const bool plain = style == "Bold" || style == "Regular" || style == "Book" || style == "Normal";
            // The first match stays, which is the one from the most similar file name.
            if (ours && plain && !place.IsFound()) place = {path, static_cast<int>(i)};
        }
        if (found.normal.IsFound() && found.bold.IsFound()) break;
    }
    return found;
}
