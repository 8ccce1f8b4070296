#include "engine/assets/Bundle.h"
#include "engine/device/Files.h"
#include "engine/object/Bytes.h"
#include "engine/object/Str.h"
#include <algorithm>
#include <map>
#include <zlib.h>

namespace {
constexpr std::string_view Mark = "BNDL";
constexpr uint32_t Version = 1;
constexpr size_t MostInflated = 1032; // bytes that deflate can make of one

/// Takes numbers and texts off the front of some bytes.
class Reader {
public:
    explicit Reader(std::string_view bytes) : m_rest(bytes) {}

    std::string_view Text(size_t length) {
        if (length > m_rest.size()) throw std::runtime_error("the bundle ends too early");
        const std::string_view text = m_rest.substr(0, length);
        m_rest.remove_prefix(length);
        return text;
    }
    template<class T> T Number() {
        T number = 0;
        int shift = 0;
        for (const char byte : Text(sizeof(T))) {
            number |= static_cast<T>(static_cast<T>(static_cast<uint8_t>(byte)) << shift);
            shift += 8;
        }
        return number;
    }
    bool IsEmpty() const { return m_rest.empty(); }

private:
    std::string_view m_rest;
};

template<class T> void Append(std::string& out, size_t number) {
    if (!std::in_range<T>(number)) throw std::runtime_error(Str(number, " is too much for a bundle"));
    for (size_t i = 0; i < sizeof(T); ++i) out += static_cast<char>(number >> 8 * i);
}

/// Empty when it would save nothing.
std::string Deflate(std::string_view text) {
    uLongf size = compressBound(text.size());
    std::string packed(size, '\0');
    if (compress2(Bytes(packed), &size, Bytes(text), text.size(), Z_BEST_COMPRESSION) != Z_OK)
        throw std::runtime_error("deflating failed");
    packed.resize(size);
    return size < text.size() - text.size() / 16 ? packed : "";
}
}

Bundle::Bundle(std::string bytes) : m_bytes(std::move(bytes)) {
    Reader reader(m_bytes);
    if (reader.Text(Mark.size()) != Mark) throw std::runtime_error("this is no bundle");
    if (const auto version = reader.Number<uint32_t>(); version != Version)
        throw std::runtime_error(Str("this bundle has the unknown format ", version));

    Reader list(reader.Text(reader.Number<uint32_t>()));
    while (!list.IsEmpty()) {
        Entry entry;
        entry.name = list.Text(list.Number<uint16_t>());
        entry.size = list.Number<uint32_t>();
        const size_t stored = list.Number<uint32_t>();
        entry.deflated = stored != entry.size;
        entry.data = reader.Text(stored);
        if (!Files::StaysInside(entry.name)) throw std::runtime_error(Str("no bundle may hold \"", entry.name, "\""));
        if (stored > entry.size || entry.size / MostInflated > stored)
            throw std::runtime_error(Str("the bundle lies about the size of ", entry.name));
        m_entries.push_back(entry);
    }
    if (!reader.IsEmpty()) throw std::runtime_error("the bundle goes on after its end");

    std::ranges::sort(m_entries, {}, &Entry::name);
    if (std::ranges::adjacent_find(m_entries, {}, &Entry::name) != m_entries.end())
        throw std::runtime_error("the bundle holds two files of one name");
}

std::shared_ptr<const Bundle> Bundle::Open(const std::string& path, const std::optional<Hash128>& hash) {
    static auto* const open = new std::map<std::string, std::weak_ptr<const Bundle>>;
    static size_t tidyAt = 64;
    if (const auto known = open->find(path); known != open->end())
        if (auto bundle = known->second.lock()) return bundle;
    if (open->size() >= tidyAt) {
        std::erase_if(*open, [](const auto& bundle) { return bundle.second.expired(); });
        tidyAt = std::max<size_t>(64, open->size() * 2);
    }

    std::string bytes = Files::ReadExisting(path);
    if (hash && Hash128::Of(bytes) != *hash) throw std::runtime_error(path + " is damaged");
    try {
        auto bundle = std::make_shared<const Bundle>(std::move(bytes));
        open->insert_or_assign(path, bundle);
        return bundle;
    } catch (const std::exception& failure) {
        throw std::runtime_error(Str(path, ": ", failure.what()));
    }
}

std::optional<std::string> Bundle::Read(std::string_view path) const {
    const auto entry = std::ranges::lower_bound(m_entries, path, {}, &Entry::name);
    if (entry == m_entries.end() || entry->name != path) return std::nullopt;
    if (!entry->deflated) return std::string(entry->data);

    std::string file(entry->size, '\0');
    uLongf size = file.size();
    if (uncompress(Bytes(file), &size, Bytes(entry->data), entry->data.size()) != Z_OK || size != file.size())
        throw std::runtime_error(Str(path, " is broken in its bundle"));
    return file;
}

std::vector<std::string> Bundle::Paths() const {
    std::vector<std::string> paths;
    for (const Entry& entry : m_entries) paths.emplace_back(entry.name);
    return paths;
}

std::string Bundle::Pack(const std::vector<File>& files) {
    std::string list, data;
    for (const auto& [name, content] : files) {
        const std::string packed = Deflate(content);
        Append<uint16_t>(list, name.size());
        list += name;
        Append<uint32_t>(list, content.size());
        Append<uint32_t>(list, packed.empty() ? content.size() : packed.size());
        data += packed.empty() ? content : packed;
    }
    std::string bytes(Mark);
    Append<uint32_t>(bytes, Version);
    Append<uint32_t>(bytes, list.size());
    return bytes + list + data;
}
