#include "spare/toolbox/files/FileTool.h"
#include "engine/device/Files.h"
#include "engine/object/Log.h"
#include <algorithm>
#include <bit>
#include <filesystem>
#include <iconv.h>

namespace fs = std::filesystem;

namespace {
std::vector<fs::directory_entry> Sorted(const std::string& folder) {
    std::vector<fs::directory_entry> entries(fs::directory_iterator{folder}, {});
    std::ranges::sort(entries, {}, [](const fs::directory_entry& entry) { return entry.path(); });
    return entries;
}

/// A folder's own files, then those of the folders in it.
void Walk(const std::string& folder, const std::function<void(const std::string& file)>& call) {
    for (const std::string& name : Files::List(folder)) call(folder + "/" + name);
    for (const std::string& below : FileTool::GetFolders(folder)) Walk(below, call);
}

/// Where the extension begins, or the end when there is none.
size_t DotOf(std::string_view name) {
    const size_t dot = name.rfind('.'), slash = name.rfind('/');
    return dot == name.npos || (slash != name.npos && dot < slash) ? name.size() : dot;
}

const char* NameOf(TextEncoding encoding) {
    switch (encoding) {
    case TextEncoding::UTF16LE: return "UTF-16LE";
    case TextEncoding::UTF16BE: return "UTF-16BE";
    default: return "UTF-8"; // also the default of every system that the game runs on
    }
}

std::string Convert(const std::string& file, std::string text, TextEncoding from, TextEncoding to) {
    const iconv_t way = iconv_open(NameOf(to), NameOf(from));
    if (way == iconv_t(-1)) throw std::runtime_error("this machine can't convert texts");
    std::string converted(text.size() * 4 + 4, '\0');
    char *in = text.data(), *out = converted.data();
    size_t inLeft = text.size(), outLeft = converted.size();
    const size_t result = iconv(way, &in, &inLeft, &out, &outLeft);
    iconv_close(way);
    if (result == size_t(-1)) throw std::runtime_error(Str(file, " is no ", NameOf(from)));
    converted.resize(converted.size() - outLeft);
    return converted;
}
}

void FileTool::CreatPath(const std::string& path) { Files::CreateFolder(path); }
void FileTool::CreatFilePath(const std::string& filepath) {
    if (const std::string folder = GetUpperPath(filepath); !folder.empty()) Files::CreateFolder(folder);
}

std::string FileTool::GetFileNameByPath(std::string_view path) { return std::string(path.substr(path.rfind('/') + 1)); }
std::string FileTool::GetUpperPath(std::string_view path) {
    const size_t slash = path.rfind('/');
    return std::string(path.substr(0, slash == path.npos ? 0 : slash));
}
std::string FileTool::GetExpandName(std::string_view name) { return std::string(name.substr(DotOf(name))); }
std::string FileTool::RemoveExpandName(std::string_view name) { return std::string(name.substr(0, DotOf(name))); }

std::vector<std::string> FileTool::GetFolders(const std::string& path) {
    std::vector<std::string> folders;
    for (const fs::directory_entry& entry : Sorted(path))
        if (entry.is_directory() && !entry.is_symlink()) // a link may lead in circles
            folders.push_back(entry.path().string());
    return folders;
}

void FileTool::ChangeFileName(const std::string& path, const std::string& newName) {
    if (Files::Exists(path)) fs::rename(path, newName);
}

void FileTool::DeleteDirectory(const std::string& path) {
    for (const fs::directory_entry& entry : Sorted(path)) fs::remove_all(entry.path());
}

void FileTool::SafeDeleteDirectory(const std::string& path) {
    std::error_code error;
    for (fs::directory_iterator entry(path, error), end; !error && entry != end; entry.increment(error)) {
        std::error_code ignored;
        if (entry->is_directory(ignored) && !entry->is_symlink(ignored)) SafeDeleteDirectory(entry->path().string());
        fs::remove(entry->path(), ignored);
    }
}

void FileTool::CopyDirectory(const std::string& sourcePath, const std::string& destinationPath) {
    Files::CreateFolder(destinationPath);
    fs::copy(sourcePath, destinationPath, fs::copy_options::recursive);
}

void FileTool::SafeCopyDirectory(const std::string& sourcePath, const std::string& destinationPath) {
    Files::CreateFolder(destinationPath);
    Walk(sourcePath, [&](const std::string& file) {
        const fs::path target = destinationPath / fs::path(file).lexically_relative(sourcePath);
        std::error_code ignored;
        fs::create_directories(target.parent_path(), ignored);
        fs::copy_file(file, target, ignored);
    });
}

void FileTool::RecursionFileExecute(const std::string& path, std::optional<std::string_view> expandName,
                                    const std::function<void(const std::string& file)>& handle) {
    Walk(path, [&](const std::string& file) {
        if (expandName && !file.ends_with(Str(".", *expandName))) return;
        try {
            handle(file);
        } catch (const std::exception& failure) {
            Log::Error("RecursionFileExecute Error :", file, " Exception:", failure.what());
        }
    });
}

std::vector<std::string> FileTool::GetAllFileNamesByPath(const std::string& path,
                                                         const std::optional<std::vector<std::string>>& expandNames) {
    std::vector<std::string> names;
    Walk(path, [&](const std::string& file) {
        if (ExpandFilter(GetFileNameByPath(file), expandNames)) names.push_back(file);
    });
    return names;
}

bool FileTool::ExpandFilter(std::string_view name, const std::optional<std::vector<std::string>>& expandNames) {
    if (!expandNames) return true;
    if (expandNames->empty()) return name.find('.') == name.npos;
    return std::ranges::any_of(*expandNames, [&](const std::string& one) { return name.ends_with("." + one); });
}

TextEncoding FileTool::GetEncodingType(std::string_view bytes) {
    if (IsUTF8Bytes(bytes)) return TextEncoding::UTF8;
    if (bytes.starts_with(std::string_view("\xFE\xFF\0", 3))) return TextEncoding::UTF16BE;
    if (bytes.starts_with("\xFF\xFE\x41")) return TextEncoding::UTF16LE;
    return bytes.starts_with("\xEF\xBB\xBF") ? TextEncoding::UTF8 : TextEncoding::Default;
}

TextEncoding FileTool::GetEncodingTypeOfFile(const std::string& fileName) {
    return GetEncodingType(Files::ReadExisting(fileName));
}

bool FileTool::IsUTF8Bytes(std::string_view data) {
    int expected = 0;
    for (const char c : data) {
        const auto byte = static_cast<uint8_t>(c);
        if (expected > 0) {
            if ((byte & 0xC0) != 0x80) return false;
            --expected;
        } else if (byte >= 0x80) {
            if (byte < 0xC0) return false;
            expected = std::countl_one(byte) - 1;
            if (expected >= 6) return false;
        }
    }
    if (expected > 0) throw std::runtime_error("非预期的byte格式");
    return true;
}

void FileTool::ConvertFileEncoding(const std::string& sourceFile, const std::string& destFile, TextEncoding target) {
    std::string text = Files::ReadExisting(sourceFile);
    const TextEncoding source = GetEncodingType(text);
    Files::Write(destFile.empty() ? sourceFile : destFile, Convert(sourceFile, std::move(text), source, target));
}
