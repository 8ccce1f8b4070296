#include "engine/assets/NameTable.h"
#include "engine/assets/Assets.h"
#include "engine/object/Value.h"
#include <algorithm>

namespace {
constexpr std::string_view SheetExtension = ".sheet.json";

/// Notes, and the sources of art: the game never loads them.
constexpr std::string_view Unlisted[] = {".svg", ".py", ".pyc", ".md", ".score", ".story", "/sheet.json"};

/// Extensions that mean the same kind of asset: a name may have only one of them.
constexpr std::string_view Alike[][5] = {{".txt", ".csv", ".json", ".lua", ".xml"},
                                         {".png", ".jpg", ".jpeg", ".webp"},
                                         {".ogg", ".wav", ".mp3", ".flac"},
                                         {".mp4", ".webm", ".mkv"},
                                         {".ttf", ".otf", ".ttc"}};

bool SameKind(std::string_view one, std::string_view other) {
    return std::ranges::any_of(Alike, [&](const auto& kind) {
        return std::ranges::find(kind, one) != std::end(kind) && std::ranges::find(kind, other) != std::end(kind);
    });
}

bool IsListed(std::string_view path) {
    return !AssetPath(path).name.empty() &&
           std::ranges::none_of(Unlisted, [&](std::string_view ending) { return path.ends_with(ending); });
}

std::vector<std::string_view> Split(std::string_view text, char at) {
    std::vector<std::string_view> pieces;
    for (size_t end; (end = text.find(at)) != text.npos; text.remove_prefix(end + 1))
        pieces.push_back(text.substr(0, end));
    pieces.push_back(text);
    return pieces;
}
}

AssetPath::AssetPath(std::string_view path) {
    const size_t slash = path.rfind('/');
    const size_t start = slash == path.npos ? 0 : slash + 1;
    const size_t dot = std::min(path.find('.', start), path.size());
    stem = path.substr(0, dot);
    name = path.substr(start, dot - start);
    extension = path.substr(dot);
}

NameTable NameTable::Scan(const AssetSource& source, std::vector<std::string>& problems) {
    NameTable table;
    const auto claim = [&](std::string_view name, std::string_view path) -> Entry* {
        if (name.find_first_of("\t\r\n\"") != name.npos) {
            problems.push_back(Str("no name may hold a tab, a line break or a quote: ", path));
            return nullptr;
        }
        Entry& entry = table.m_entries[Lower(name)];
        if (entry.path.empty()) entry.path = AssetPath(path).stem;
        if (entry.path == AssetPath(path).stem) return &entry;
        const std::string_view extension = entry.extensions.empty() ? SheetExtension : entry.extensions[0];
        problems.push_back(Str("two assets are named \"", name, "\": ", entry.path, extension, " and ", path));
        return nullptr;
    };

    for (const std::string& path : source.Paths()) {
        if (!IsListed(path)) continue;
        const AssetPath parts(path);
        if (Entry* entry = claim(parts.name, path)) {
            for (const std::string& other : entry->extensions)
                if (SameKind(Lower(other), Lower(parts.extension)))
                    problems.push_back(Str("one asset stands in two formats: ", entry->path, other, " and ", path));
            entry->extensions.emplace_back(parts.extension);
        }
        if (parts.extension != SheetExtension) continue;
        try {
            const Value sheet = ParseJson(source.Read(path).value());
            for (const auto& [name, sprite] : sheet["sprites"].Members())
                if (Entry* entry = claim(name, path)) entry->part = name;
        } catch (const std::exception& failure) {
            problems.push_back(Str(path, ": ", failure.what()));
        }
    }
    table.m_entries.try_emplace(Lower(AssetPath(FileName).name),
                                Entry{std::string(AssetPath(FileName).stem), {".txt"}, {}});
    return table;
}

NameTable NameTable::Parse(std::string_view text) {
    NameTable table;
    const std::vector<std::string_view> lines = Split(text, '\n');
    for (size_t i = 1; i < lines.size(); ++i) {
        std::string_view line = lines[i];
        if (line.ends_with('\r')) line.remove_suffix(1);
        if (line.empty()) continue;
        const std::vector<std::string_view> cells = Split(line, '\t');
        if (cells.size() != 3) throw std::runtime_error(Str(FileName, ":", i + 1, ": expected three cells"));
        Entry entry{std::string(cells[1]), {}, {}};
        const size_t part = std::min(cells[2].find('#'), cells[2].size());
        for (const std::string_view extension : Split(cells[2].substr(0, part), ' '))
            if (!extension.empty()) entry.extensions.emplace_back(extension);
        if (part < cells[2].size()) entry.part = cells[2].substr(part + 1);
        table.m_entries.emplace(cells[0], std::move(entry));
    }
    return table;
}

std::string NameTable::Write() const {
    std::string text = "Name\tPath\tFiles\r\n";
    for (const auto& [name, entry] : m_entries) {
        std::string files = Joined(entry.extensions, " ");
        if (!entry.part.empty()) files += "#" + entry.part;
        text += Str(name, "\t", entry.path, "\t", files, "\r\n");
    }
    return text;
}

const NameTable::Entry* NameTable::Find(std::string_view name) const {
    const auto found = m_entries.find(Lower(name));
    return found == m_entries.end() ? nullptr : &found->second;
}

std::vector<std::string> NameTable::Files() const {
    std::vector<std::string> files;
    for (const auto& [name, entry] : m_entries)
        for (const std::string& extension : entry.extensions) files.push_back(entry.path + extension);
    std::ranges::sort(files);
    return files;
}
