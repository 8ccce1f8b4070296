#include "spare/toolbox/bundles/DefinePaths.h"
#include "client/files/PathTool.h"
#include "engine/device/Folders.h"
#include "engine/object/Service.h"
#include <filesystem>

namespace {
struct Setting {
    EAssetLoadType loadType = EAssetLoadType::DataBase;
};

std::string CurrentFolder(std::string_view below) {
    return AssetFolder::Join(std::filesystem::current_path().generic_string(), below);
}
}

EAssetLoadType& FrameworkSetting::AssetLoadType() { return Service<Setting>().loadType; }

std::string AssetFolder::Join(std::string_view folder, std::string_view name) {
    std::string path(folder);
    if (!path.ends_with('/')) path += '/';
    return path.append(name);
}

AssetFolder DefineFullPath::Persistent() { return {Folders::Persistent()}; }
AssetFolder DefineFullPath::Stream() { return {PathTool::GetPath(ResLoadLocation::Streaming)}; }
AssetFolder DefineFullPath::Project() { return {CurrentFolder("_Developer")}; }
std::string DefineFullPath::BuildConfig() { return CurrentFolder("_Build/BuildConfig.properties"); }
std::string DefineFullPath::Player() { return CurrentFolder("_Bin/Android/Game.apk"); }
std::string DefineFullPath::GameLog() { return AssetFolder::Join(Folders::Temporary(), "GameLog"); }
