#pragma once
#include "engine/assets/Asset.h"
#include "engine/object/Signal.h"
#include <optional>
#include <string_view>
#include <typeindex>
#include <vector>

class NameTable;

/// Where the bytes of assets lie: a folder of loose files, a bundle, or several behind each other. Paths are relative,
/// with "/" and an extension.
class AssetSource {
public:
    virtual ~AssetSource() = default;
    /// The whole file, or none.
    virtual std::optional<std::string> Read(std::string_view path) const = 0;
    /// Every path, in a fixed order.
    virtual std::vector<std::string> Paths() const = 0;
};

/// An asset and the kind that it was asked for, which may be a base of its class.
struct LoadedAsset {
    std::type_index kind;
    std::shared_ptr<Asset> asset;
};

/// Everything that the client loads, by name and exact kind. A name is a file's stem, whatever its case: "bag_icon"
/// finds content/art/icons/Bag_Icon.png, as a texture or as a sprite.
class Assets {
public:
    /// Assets are read from this source from now on. Those that are loaded already stay as they are. Null means the
    /// folders of the game itself.
    static void SetSource(std::shared_ptr<const AssetSource> source);
    static const AssetSource& Source();
    /// Reads the list of names again, after files have changed.
    static void Refresh();
    static const NameTable& Names();

    /// Whether the name is listed, for any kind or for one.
    static bool Has(std::string_view name);
    template<class T> static bool Has(std::string_view name) { return Listed(name, typeid(T)); }

    /// The asset of exactly that kind, shared with everybody who holds it. Throws for an unlisted name and for a broken
    /// file, and says which.
    template<class T> static std::shared_ptr<T> Load(std::string_view name) {
        return std::static_pointer_cast<T>(LoadAny(name, typeid(T)));
    }
    /// The same, but none for an unlisted name.
    template<class T> static std::shared_ptr<T> Find(std::string_view name) {
        return Has<T>(name) ? Load<T>(name) : nullptr;
    }
    /// All that the files of that name hold, with the parts in them, or all of one kind. The order never changes: by
    /// kind, and parts as their whole lists them. Empty for an unlisted name.
    static std::vector<LoadedAsset> LoadAll(std::string_view name, const std::type_info* kind = nullptr);
    /// A text by name, or none when it is not listed.
    static std::optional<std::string> FindText(std::string_view name);

    /// Raised for every asset that another one loads while it is read, with the paths of both, without extension.
    static inline Signal<const std::string&, const std::string&> Used;

    /// Rises whenever the files behind the names may have changed; what was made from them is then out of date.
    static int Generation();

    /// Tells how files of these extensions (".png", ".sheet.json") become a `T`. `path` is where the bytes came from.
    template<class T, class Read> static void AddKind(std::vector<std::string> extensions, Read read) {
        AddKind(typeid(T), std::move(extensions),
                [read](const std::string& bytes, const std::string& path) -> std::shared_ptr<Asset> {
                    return read(bytes, path);
                });
    }
    /// Tells how a `T` is taken out of a whole that lists it: `take(sheet, "panel")` gives a sprite of the sheet. A
    /// name that stands for a part and for a file of its own means the part. `list(sheet)` gives the names of all.
    template<class T, class Whole, class Take, class List> static void AddParts(Take take, List list) {
        AddParts(
            typeid(T), typeid(Whole),
            [take](const std::shared_ptr<Asset>& whole, const std::string& name) -> std::shared_ptr<Asset> {
                return take(std::static_pointer_cast<Whole>(whole), name);
            },
            [list](const Asset& whole) { return list(static_cast<const Whole&>(whole)); });
    }

private:
    friend class SeparateAssets;
    friend std::shared_ptr<Asset> ReadAsset(const Value& name, const std::type_info& kind);
    struct State;
    static State& Shared();
    using ReadAsset = std::function<std::shared_ptr<Asset>(const std::string& bytes, const std::string& path)>;
    using TakePart =
        std::function<std::shared_ptr<Asset>(const std::shared_ptr<Asset>& whole, const std::string& name)>;
    static void AddKind(std::type_index kind, std::vector<std::string> extensions, ReadAsset read);
    using ListParts = std::function<std::vector<std::string>(const Asset& whole)>;
    static void AddParts(std::type_index kind, std::type_index whole, TakePart take, ListParts list);
    static bool Listed(std::string_view name, std::type_index kind);
    static std::shared_ptr<Asset> LoadAny(std::string_view name, std::type_index kind);
};

/// Assets of a source beside the game's own. They have names of their own, and share nothing with the others.
class SeparateAssets {
public:
    explicit SeparateAssets(std::shared_ptr<const AssetSource> source);
    ~SeparateAssets();
    /// The asset of exactly that kind; none for an unlisted name. Throws for a broken file.
    template<class T> std::shared_ptr<T> Find(std::string_view name) {
        return std::static_pointer_cast<T>(Find(name, typeid(T)));
    }
    /// Looks for names anew, after files have come or gone.
    void Refresh();

private:
    std::shared_ptr<Asset> Find(std::string_view name, std::type_index kind);
    std::unique_ptr<struct AssetStore> m_store;
};
