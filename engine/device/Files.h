#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Files and folders of the device. What fails throws and says which file.
class Files {
public:
    /// The whole file, or none when there is no such file.
    static std::optional<std::string> Read(const std::string& path);
    /// The whole file. Throws when there is none.
    static std::string ReadExisting(const std::string& path);
    /// Replaces the file whole or not at all, whatever happens meanwhile; makes its folder when that is missing.
    static void Write(const std::string& path, std::string_view bytes);
    /// The same for one file of many, without waiting for the disk: until `Sync`, a power failure may still spoil it.
    static void WriteWithoutSync(const std::string& path, std::string_view bytes);
    /// Returns once everything that was written beside this folder, on the same disk, outlasts a power failure.
    static void Sync(const std::string& folder);

    static bool Exists(const std::string& path);
    static bool IsFolder(const std::string& path);
    /// With the folders above it.
    static void CreateFolder(const std::string& path);
    /// The file, or the folder with all that is in it. Returns whether there was one.
    static bool Delete(const std::string& path);
    /// The names of the files in a folder, sorted; none for a missing folder.
    static std::vector<std::string> List(const std::string& folder);
    /// Only names with that ending, which is cut off.
    static std::vector<std::string> List(const std::string& folder, std::string_view ending);
    /// The paths of all files in it and below, relative to it, with "/", sorted.
    static std::vector<std::string> ListAll(const std::string& folder);
    /// Whether a relative path, from wherever it came, can't lead out of the folder that it is put into.
    static bool StaysInside(std::string_view path);
};

/// A file that grows piece by piece and takes its name only when it is complete.
class FileWriter {
public:
    explicit FileWriter(std::string path);
    ~FileWriter();
    FileWriter(const FileWriter&) = delete;
    FileWriter& operator=(const FileWriter&) = delete;

    void Write(std::string_view bytes);
    /// Puts the file in place of the old one. Without this nothing remains of it.
    void Finish(bool synced = true);

private:
    std::string m_path, m_unfinished;
    int m_file = -1;
};

/// A file that grows at its end; every piece has reached it when `Write` returns.
class FileAppender {
public:
    explicit FileAppender(const std::string& path);
    ~FileAppender();
    FileAppender(const FileAppender&) = delete;
    FileAppender& operator=(const FileAppender&) = delete;

    void Write(std::string_view text);

private:
    std::string m_path;
    int m_file = -1;
};
