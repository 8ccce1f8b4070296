#pragma once
#include "client/events/Callbacks.h"
#include <optional>
#include <string>
#include <vector>

/// Whole files. What fails is logged, and the answer says so.
class FileUtils {
public:
    static std::string LoadTextFileByPath(const std::string& path);
    static std::optional<std::string> LoadByteFileByPath(const std::string& path);
    static std::optional<std::vector<std::string>> LoadTextFileLineByPath(const std::string& path);

    static bool CreateTextFile(const std::string& path, std::string_view data) { return CreateFile(path, data); }
    /// Replaces the file whole or not at all.
    static bool CreateFile(const std::string& path, std::string_view data);
    static bool DeleteFile(const std::string& path);
    /// Nothing happens when there is no such file. Throws when the new one exists and may not be overwritten.
    static void MoveFile(const std::string& oldFilePath, const std::string& newFilePath, bool overwrite = false);
    static void CopyDirectory(const std::string& oldDirectory, const std::string& newDirectory, bool overwrite = false);

    /// Each byte without a leading zero; empty for a missing file.
    static std::string GetFileMD5(const std::string& filePath);
    /// Fetches a text from an address. The callback is not called when that fails.
    static void LoadTxtFile(const std::string& address, CallBack<std::string> callback);
};
