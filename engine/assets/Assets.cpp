/*
 * Finds assets by name and kind and hands out the same object while somebody holds it. A name
 * table, read or scanned on first need, turns a name into a path, and the registered kind says how
 * to make the asset from a file's bytes or take it as a part of a larger one. Reading may load
 * further assets, so LoadAny can run inside itself; a list of open reads notices circles. The
 * state lies in one shared object, whose store SeparateAssets swaps for its own during a lookup.
 */
#include "engine/assets/Assets.h"
#include "engine/assets/FolderSource.h"
#include "engine/assets/NameTable.h"
#include "engine/device/Folders.h"
#include "engine/object/Log.h"
#include "engine/object/TypeName.h"
#include "engine/object/Value.h"
#include <algorithm>
#include <map>

/// Where assets come from, and those that are in use.
struct AssetStore {
    using Key = std::pair<std::string, std::type_index>;

    std::shared_ptr<const AssetSource> source;
    std::optional<NameTable> names;
    // Weak, so the store keeps nothing alive; the key holds the name in lower case.
    std::map<Key, std::weak_ptr<Asset>> loaded;
    size_t tidyAt = 256;
};

struct Assets::State : AssetStore {
    struct Kind {
        std::string name;
        std::vector<std::string> extensions;
        ReadAsset read;
        // Set for kinds that are parts of another: the kind to load first, from which `take` gets
        // one part and `list` names them all.
        std::optional<std::type_index> whole;
        TakePart take;
        ListParts list;
    };
    std::map<std::type_index, Kind> kinds;
    int generation = 1;

    /// While it lives, an asset is being read.
    struct Reading {
        Reading(State& state, const Key& key, const std::string& path) : state(state) {
            // An asset enters `loaded` only after its reading has finished, so a circle would
            // otherwise go round without end.
            const auto known = std::ranges::find(state.reading, key, &std::pair<Key, std::string>::first);
            if (known != state.reading.end()) throw std::runtime_error(path + " needs itself");
            state.reading.emplace_back(key, path);
        }
        ~Reading() { state.reading.pop_back(); }
        State& state;
    };
    std::vector<std::pair<Key, std::string>> reading; // with their paths; each waits for the next

    // Makes the entry at first use, so AddKind and AddParts can come in either order and fill the
    // same one.
    Kind& KindOf(std::type_index type) {
        Kind& kind = kinds[type];
        kind.name = ReadableTypeName(type.name());
        return kind;
    }

    const NameTable& Names() {
        if (names) return *names;
        std::vector<std::string> problems;
        try {
            // Asks the source directly: Read below calls Names when this file is absent and would
            // come back here.
            const std::optional<std::string> table = Source().Read(NameTable::FileName);
            names = table ? NameTable::Parse(*table) : NameTable::Scan(Source(), problems);
        } catch (const std::exception& failure) { // logged once; then no name is listed
            problems.emplace_back(failure.what());
            // An empty table counts as read, so the failure is not met and logged again until the
            // names are reset.
            names.emplace();
        }
        for (const std::string& problem : problems) Log::Error(problem);
        return *names;
    }

    std::optional<std::string> Read(const std::string& path) {
        std::optional<std::string> bytes = Source().Read(path);
        // A source without a name table still answers for it, with the one in memory.
        if (!bytes && path == NameTable::FileName) return Names().Write();
        return bytes;
    }

    /// The extension under which this kind finds the entry's file; null when there is none.
    static const std::string* FileOf(const NameTable::Entry& entry, const Kind& kind) {
        // The kind's order decides when several files fit, so text prefers .txt to .json. Wanted
        // extensions must be lower case, as only the entry's are lowered; the entry's own spelling
        // is returned because it forms the path.
        for (const std::string& wanted : kind.extensions)
            for (const std::string& extension : entry.extensions)
                if (Lower(extension) == wanted) return &extension;
        return nullptr;
    }

    void Remember(Key key, const std::shared_ptr<Asset>& asset) {
        if (loaded.size() >= tidyAt) {
            std::erase_if(loaded, [](const auto& entry) { return entry.second.expired(); });
            // With 200 entries still alive the next tidying comes at 400, with 100 at 256, so the
            // full walk stays rare.
            tidyAt = std::max<size_t>(256, loaded.size() * 2);
        }
        loaded.insert_or_assign(std::move(key), asset);
    }
};

Assets::State& Assets::Shared() {
    static State* state = [] {
        State* fresh = new State; // never freed, because assets may be released while the program ends
        State::Kind& text = fresh->KindOf(typeid(TextAsset));
        text.extensions = {".txt", ".csv", ".json", ".lua", ".xml"};
        text.read = [](const std::string& bytes, const std::string&) {
            const bool marked = bytes.starts_with("\xEF\xBB\xBF");
            return std::make_shared<TextAsset>(bytes.substr(marked ? 3 : 0));
        };
        return fresh;
    }();
    return *state;
}

void Assets::SetSource(std::shared_ptr<const AssetSource> source) {
    Shared().source = std::move(source);
    Refresh();
}

void Assets::Refresh() {
    State& state = Shared();
    state.names.reset();
    // Drops only weak pointers: whoever holds an old asset keeps it, and the next load reads anew.
    // The generation below tells AssetService to remake its states.
    state.loaded.clear();
    ++state.generation;
}

const NameTable& Assets::Names() { return Shared().Names(); }

const AssetSource& Assets::Source() {
    std::shared_ptr<const AssetSource>& source = Shared().source;
    // Also reached after SetSource with null, which thus brings back these folders.
    if (!source) { // in a source tree, the build paints the art into a folder of its own
        const std::string package = Folders::Package();
        source = std::make_shared<FolderSource>(std::vector{package + "/content", package + "/build/content"});
    }
    return *source;
}

int Assets::Generation() { return Shared().generation; }

void Assets::AddKind(std::type_index kind, std::vector<std::string> extensions, ReadAsset read) {
    State::Kind& entry = Shared().KindOf(kind);
    entry.extensions = std::move(extensions);
    entry.read = std::move(read);
}

void Assets::AddParts(std::type_index kind, std::type_index whole, TakePart take, ListParts list) {
    State::Kind& entry = Shared().KindOf(kind);
    entry.whole = whole;
    entry.take = std::move(take);
    entry.list = std::move(list);
}

bool Assets::Has(std::string_view name) { return Shared().Names().Find(name); }

bool Assets::Listed(std::string_view name, std::type_index kind) {
    State& state = Shared();
    const NameTable::Entry* entry = state.Names().Find(name);
    const auto known = state.kinds.find(kind);
    if (!entry || known == state.kinds.end()) return false;
    // Looks only at the table, so a listed file may still turn out missing when it is loaded.
    return (known->second.take && !entry->part.empty()) || State::FileOf(*entry, known->second);
}

std::shared_ptr<Asset> Assets::LoadAny(std::string_view name, std::type_index kind) {
    State& state = Shared();
    // Comes before the look into `loaded`, so that a use is reported even when the asset is
    // already there.
    if (!state.reading.empty() && !Used.Empty())
        if (const NameTable::Entry* used = state.Names().Find(name)) Used(state.reading.back().second, used->path);
    State::Key key{Lower(name), kind};
    if (const auto known = state.loaded.find(key); known != state.loaded.end())
        if (std::shared_ptr<Asset> asset = known->second.lock()) return asset;

    if (!Listed(name, kind))
        throw std::runtime_error(Str("there is no ", ReadableTypeName(kind.name()), " named \"", name, "\""));
    const State::Kind& how = state.kinds.at(kind);
    const NameTable::Entry entry = *state.Names().Find(name); // a copy: reading may load more, or change the source

    std::shared_ptr<Asset> asset;
    if (how.take && !entry.part.empty()) {
        // The larger asset is loaded by its own name through the same store, so its parts share
        // one reading while somebody holds it.
        asset = how.take(LoadAny(AssetPath(entry.path).name, *how.whole), entry.part);
        if (asset && asset->Name().empty()) asset->SetName(entry.part);
    } else {
        const std::string path = entry.path + *State::FileOf(entry, how);
        const std::optional<std::string> bytes = state.Read(path);
        if (!bytes) throw std::runtime_error(Str(path, " is listed but missing"));
        try {
            const State::Reading reading(state, key, entry.path);
            asset = how.read(*bytes, path);
        } catch (const std::exception& failure) {
            // An error that already begins with this path passes unchanged. One from an asset
            // loaded inside gets this path in front, so the message shows the chain of files.
            if (std::string_view(failure.what()).starts_with(path)) throw;
            throw std::runtime_error(Str(path, ": ", failure.what()));
        }
        if (asset && asset->Name().empty()) asset->SetName(std::string(AssetPath(path).name));
    }
    if (!asset) throw std::runtime_error(Str(entry.path, " holds no ", how.name, " named \"", name, "\""));
    state.Remember(std::move(key), asset);
    return asset;
}

std::vector<LoadedAsset> Assets::LoadAll(std::string_view name, const std::type_info* kind) {
    State& state = Shared();
    const NameTable::Entry* listed = state.Names().Find(name);
    if (!listed) return {};
    const NameTable::Entry entry = *listed;

    std::vector<std::pair<std::string, std::type_index>> kinds; // by their names, which are the same everywhere
    for (const auto& [known, how] : state.kinds)
        if (!kind || known == *kind) kinds.emplace_back(how.name, known);
    std::ranges::sort(kinds);

    std::vector<LoadedAsset> all;
    for (const auto& [kindName, known] : kinds) {
        const State::Kind& how = state.kinds.at(known);
        // When the file can be read as the larger kind, its parts are loaded one by one; otherwise
        // the name itself must be listed for this kind.
        if (how.whole && State::FileOf(entry, state.kinds.at(*how.whole))) {
            const std::shared_ptr<Asset> whole = LoadAny(name, *how.whole);
            for (const std::string& part : how.list(*whole)) all.push_back({known, LoadAny(part, known)});
        } else if (Listed(name, known)) {
            all.push_back({known, LoadAny(name, known)});
        }
    }
    return all;
}

SeparateAssets::SeparateAssets(std::shared_ptr<const AssetSource> source) : m_store(std::make_unique<AssetStore>()) {
    m_store->source = std::move(source);
}
SeparateAssets::~SeparateAssets() = default;
void SeparateAssets::Refresh() { m_store->names.reset(); }

std::shared_ptr<Asset> SeparateAssets::Find(std::string_view name, std::type_index kind) {
    struct Visit { // assets that this one loads come from this store as well
        // The source, names and loaded assets change places, while kinds and open reads stay
        // shared. The destructor swaps back, also when loading throws.
        explicit Visit(AssetStore& store) : store(store) { Swap(); }
        ~Visit() { Swap(); }
        void Swap() { std::swap(static_cast<AssetStore&>(Assets::Shared()), store); }
        AssetStore& store;
    } const visit(*m_store);
    return Assets::Listed(name, kind) ? Assets::LoadAny(name, kind) : nullptr;
}

std::optional<std::string> Assets::FindText(std::string_view name) {
    const std::shared_ptr<TextAsset> asset = Find<TextAsset>(name);
    return asset ? std::optional(asset->text) : std::nullopt;
}

std::shared_ptr<Asset> ReadAsset(const Value& name, const std::type_info& kind) {
    const auto text = ReadAs<std::string>(name);
    if (text.empty()) return nullptr;
    // Checked before loading, so that an unlisted name fails through the value that holds it and
    // not with LoadAny's own error.
    if (!Assets::Listed(text, kind)) name.Fail("the name of a " + TypeName(kind));
    return Assets::LoadAny(text, kind);
}
