#pragma once
#include <string>
#include <string_view>
#include <vector>

/// Named texts in the persistent folder "PersistentFile".
class PersistentFileManager {
public:
    /// Empty when there is no such text.
    static std::string GetData(const std::string& name);
    static void SaveData(const std::string& name, std::string_view content);
    /// The names of all. Makes the folder when it is missing.
    static std::vector<std::string> GetFileList();
    static std::string GetPath(const std::string& name);
};
