#pragma once
#include <string>
#include <string_view>

/// Reads and writes whole files of the client. What fails is logged, never thrown.
class ResourceIOTool {
public:
    /// The text of a file; empty when there is none.
    static std::string ReadStringByFile(const std::string& path);
    /// The text of an asset by its path, with or without extension; empty when there is none.
    static std::string ReadStringByResource(std::string_view path);

    /// Replaces the file whole or not at all, and answers whether it stands.
    static bool CreateFile(const std::string& path, std::string_view bytes);
    static bool WriteStringByFile(const std::string& path, std::string_view content) {
        return CreateFile(path, content);
    }
    static void DeleteFile(const std::string& path);
};
