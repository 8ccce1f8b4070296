#pragma once
#include "engine/object/Log.h"
#include "engine/object/Service.h"
#include "engine/object/Value.h"
#include "spare/toolbox/bundles/OrderDictionary.h"
#include "spare/toolbox/files/ToolFile.h"
#include <typeindex>

/// Base of the settings that lie in a JSON file each.
class LSerializeBase {
public:
    virtual ~LSerializeBase() = default;
    virtual void OnLoad() {}
    virtual void OnSave() {}
};

/// Reads and writes such settings. Each class is read once.
class LSerialize {
public:
    /// As it was read first, or anew.
    template<class T> static std::shared_ptr<T> Load(const std::string& filePath, bool reload) {
        if (const std::shared_ptr<T> known = Known<T>(); known && !reload) return known;
        auto file = std::make_shared<T>();
        ReadJson(filePath, file);
        Cache().Remove(typeid(T));
        Cache().Add(typeid(T), file);
        return file;
    }
    /// Leaves the object as it is when there is no such file, or a broken one.
    template<class T> static void ReadJson(const std::string& filePath, std::shared_ptr<T>& sFile) {
        try {
            if (std::shared_ptr<T> read = LoadFromPath<T>(filePath)) sFile = std::move(read);
        } catch (const std::exception& failure) {
            Log::Warning("ReadJson failed  sFile.FilePath = ", filePath, " Exception = ", failure.what());
        }
    }
    /// None for an empty text. Throws for a broken one.
    template<class T> static std::shared_ptr<T> LoadFromJson(std::string_view json) {
        if (json.empty()) return nullptr;
        auto file = std::make_shared<T>();
        Read(ParseJson(json), *file);
        file->OnLoad();
        return file;
    }
    template<class T> static std::shared_ptr<T> LoadFromPath(const std::string& filePath) {
        return LoadFromJson<T>(ToolFile::ReadAllText(filePath));
    }

    /// Writes what was read of that class, if anything was.
    template<class T> static void Save(const std::string& filePath, bool prettyPrint) {
        if (const std::shared_ptr<T> known = Known<T>()) Save(*known, filePath, prettyPrint);
    }
    template<class T> static void Save(T& file, const std::string& fullPath, bool prettyPrint) {
        if (fullPath.empty()) return;
        file.OnSave();
        ToolFile::WriteAllTextToFile(fullPath, WriteJson(ToValue(file), {.indent = prettyPrint ? 4 : -1}));
        Log::Info(fullPath, "   saved");
    }
    /// Empties the file; what was read of it stays.
    template<class T> static void Clean(const std::string& filePath) {
        if (Known<T>()) ToolFile::WriteAllTextToFile(filePath, "");
    }

private:
    using Files = OrderDictionary<std::type_index, std::shared_ptr<LSerializeBase>>;
    struct State {
        Files files{8};
    };
    static Files& Cache() { return Service<State>().files; }
    template<class T> static std::shared_ptr<T> Known() {
        const std::shared_ptr<LSerializeBase>* known = Cache().TryGetValue(typeid(T));
        return known ? std::static_pointer_cast<T>(*known) : nullptr;
    }
};

/// Which bundle each asset lies in.
class LSerializeBundleMap : public LSerializeBase {
public:
    struct Pair {
        std::string a, b; // asset, bundle
    };
    std::vector<Pair> mMaps;

    void OnLoad() override { InitBundleNameDic(); }
    void InitBundleNameDic();
    /// Null for an unknown asset.
    const std::string* GetBundleName(const std::string& assetName) const { return m_bundleDic.TryGetValue(assetName); }

private:
    OrderDictionary<std::string, std::string> m_bundleDic{8};
};
DESCRIBE(LSerializeBundleMap::Pair, a, b)
DESCRIBE(LSerializeBundleMap, mMaps)

/// A file that updates look at.
struct UpdateAssetInfo {
    std::string filename, md5;
    bool isRemove = false; // never written
};
DESCRIBE(UpdateAssetInfo, filename, md5)

/// All of them.
class LSerializeBundleList : public LSerializeBase {
public:
    std::vector<UpdateAssetInfo> assetsList;
};
DESCRIBE(LSerializeBundleList, assetsList)
