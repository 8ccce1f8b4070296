#pragma once
#include <string>
#include <string_view>

// Where the bundle module keeps its files, and what they are called.

/// Where the bundle module finds assets.
enum class EAssetLoadType {
    DataBase = 0, // in an editor: it loads nothing
    Bundle = 1,   // in bundles that developers have just packed
    Runtime = 2   // in bundles that were fetched or came with the game
};

/// Set before the module is prepared.
struct FrameworkSetting {
    static EAssetLoadType& AssetLoadType();
};

namespace DefineDirName {
constexpr std::string_view AssetRoot = "AssetData", File = "File", Bundle = "Bundle";
}

namespace DefineFileName {
constexpr std::string_view FrameSetting = "FrameSetting.json", BundleMap = "BundleMap.json",
                           VersionCode = "version_code.json", VersionAssetList = "version_asset_list.json",
                           PrefsData = "PrefsData.json";
}

/// In the source tree.
namespace DefineAssetsPath {
constexpr std::string_view Root = "Assets", Bundle = "Assets/Bundle", Scenes = "Assets/Bundle/Scenes",
                           File = "Assets/FileData", PackedSprite = "Assets/ArtResources/Res_UI",
                           ArtAssets = "Assets/ArtResources";
}

/// The module's folders and files under one root.
struct AssetFolder {
    std::string Root;

    std::string AssetRoot() const { return Join(Root, DefineDirName::AssetRoot); }
    std::string File() const { return Join(AssetRoot(), DefineDirName::File); }
    std::string Bundle() const { return Join(AssetRoot(), DefineDirName::Bundle); }
    std::string SettingFilePath() const { return Join(AssetRoot(), DefineFileName::FrameSetting); }
    std::string BundleMapFilePath() const { return Join(File(), DefineFileName::BundleMap); }
    std::string VersionResListFilePath() const { return Join(File(), DefineFileName::VersionAssetList); }
    std::string VersionCodeFilePath() const { return Join(Root, DefineFileName::VersionCode); }
    std::string PrefsDataFilePath() const { return Join(Root, DefineFileName::PrefsData); }
    std::string FileZipFilePath() const { return Join(Root, "File.zip"); }

    static std::string Join(std::string_view folder, std::string_view name);
};

namespace DefineFullPath {
AssetFolder Persistent(); // what was fetched
AssetFolder Stream();     // what came with the game
AssetFolder Project();    // what developers have just packed
std::string BuildConfig();
std::string Player(); // the game as it is built for phones
std::string GameLog();
}

/// Kinds of files, as the tools sort them.
namespace DefineFileExtension {
constexpr std::string_view bundle = ".b", manifest = ".manifest";

constexpr std::string_view Files[] = {".lua", ".txt", ".bytes", ".json"};
constexpr std::string_view Sounds[] = {".mp3", ".ogg", ".wav"};
constexpr std::string_view Models[] = {".fbx", ".obj"};
constexpr std::string_view Textures[] = {".png", ".tga", ".jpg", ".tif", ".tiff", ".target.json"};
/// What others refer to without needing it in a bundle.
constexpr std::string_view NoIncludeDependExtensisons[] = {".cpp", ".h", ".dds"};
constexpr std::string_view ExportExtensisons[] = {".json", ".lua", ".b"};
/// What goes into bundles.
constexpr std::string_view AssetExtensisons[] = {
    ".clip.json",     ".mp3",           ".ogg",         ".wav",  ".png",        ".tga",           ".jpg",
    ".tif",           ".tiff",          ".target.json", ".yaml", ".scene.yaml", ".lua",           ".exr",
    ".animator.json", ".override.json", ".fbx",         ".obj",  ".asset.json", ".material.json", ".glsl",
    ".psd",           ".bmp",           ".TTF",         ".json"};
}
