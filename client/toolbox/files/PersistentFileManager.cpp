#include "client/toolbox/files/PersistentFileManager.h"
#include "client/files/PathTool.h"
#include "engine/device/Files.h"

namespace {
constexpr std::string_view Extension = ".txt";
std::string Folder() { return PathTool::GetAbsolutePath(ResLoadLocation::Persistent, "PersistentFile"); }
}

std::string PersistentFileManager::GetPath(const std::string& name) {
    return (Folder() + "/" + name).append(Extension);
}
std::string PersistentFileManager::GetData(const std::string& name) { return Files::Read(GetPath(name)).value_or(""); }
void PersistentFileManager::SaveData(const std::string& name, std::string_view content) {
    Files::Write(GetPath(name), content);
}

std::vector<std::string> PersistentFileManager::GetFileList() {
    Files::CreateFolder(Folder());
    return Files::List(Folder(), Extension);
}
