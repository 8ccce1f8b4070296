#include "engine/device/Files.h"
#include "engine/object/Str.h"
#include <algorithm>
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <stdexcept>
#include <sys/file.h>
#include <sys/stat.h>
#include <system_error>
#include <unistd.h>
#include <utility>

namespace fs = std::filesystem;

namespace {
[[noreturn]] void Fail(std::string_view what, const std::string& path, int error = errno) {
    throw std::runtime_error(Str("cannot ", what, " ", path, ": ", std::strerror(error)));
}

void WriteAll(int file, const std::string& path, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t written = ::write(file, bytes.data(), bytes.size());
        if (written < 0 && errno != EINTR) Fail("write", path);
        if (written > 0) bytes.remove_prefix(static_cast<size_t>(written));
    }
}

void CreateFolderOf(const std::string& path) {
    if (const fs::path folder = fs::path(path).parent_path(); !folder.empty()) Files::CreateFolder(folder.string());
}

/// Opens an empty file that no other writer has, in this program or another. The first free number names it, so that
/// what a killed program left behind is used again.
int OpenUnfinished(const std::string& path, std::string& name) {
    for (int number = 1; number < 100; ++number) {
        name = Str(path, ".new", number == 1 ? "" : Str(number));
        const int file = ::open(name.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0666);
        if (file < 0) Fail("write", name);
        const bool taken = ::flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
        struct stat opened, named; // its writer may have finished it meanwhile, and then the name means another file
        if (!taken && ::fstat(file, &opened) == 0 && ::stat(name.c_str(), &named) == 0 &&
            opened.st_ino == named.st_ino && ::ftruncate(file, 0) == 0)
            return file;
        ::close(file);
    }
    throw std::runtime_error(Str("cannot write ", path, ": too many do so at once"));
}
}

std::optional<std::string> Files::Read(const std::string& path) {
    const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) {
        if (errno == ENOENT || errno == ENOTDIR) return std::nullopt;
        Fail("read", path);
    }
    struct stat facts;
    const size_t expected = ::fstat(file, &facts) == 0 && facts.st_size > 0 ? static_cast<size_t>(facts.st_size) : 4095;
    std::string bytes;
    size_t size = 0;
    for (;;) {
        if (size == bytes.size())
            bytes.resize(std::max(expected + 1, size * 2)); // one more than expected shows the end
        const ssize_t read = ::read(file, bytes.data() + size, bytes.size() - size);
        if (read == 0) break;
        if (read > 0) {
            size += static_cast<size_t>(read);
        } else if (errno != EINTR) {
            const int error = errno;
            ::close(file);
            Fail("read", path, error);
        }
    }
    ::close(file);
    bytes.resize(size);
    return bytes;
}

std::string Files::ReadExisting(const std::string& path) {
    if (std::optional<std::string> bytes = Read(path)) return std::move(*bytes);
    throw std::runtime_error(path + " is missing");
}

void Files::Write(const std::string& path, std::string_view bytes) {
    FileWriter writer(path);
    writer.Write(bytes);
    writer.Finish();
}

void Files::WriteWithoutSync(const std::string& path, std::string_view bytes) {
    FileWriter writer(path);
    writer.Write(bytes);
    writer.Finish(false);
}

void Files::Sync(const std::string& folder) {
    const int file = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (file < 0) Fail("open the folder", folder);
    const int error = ::syncfs(file) == 0 ? 0 : errno;
    ::close(file);
    if (error != 0) Fail("write to the disk of", folder, error);
}

bool Files::Exists(const std::string& path) {
    std::error_code error;
    return fs::exists(path, error);
}

bool Files::IsFolder(const std::string& path) {
    std::error_code error;
    return fs::is_directory(path, error);
}

void Files::CreateFolder(const std::string& path) {
    std::error_code error;
    fs::create_directories(path, error);
    if (error && !IsFolder(path)) Fail("create the folder", path, error.value());
}

bool Files::Delete(const std::string& path) {
    std::error_code error;
    const uintmax_t deleted = fs::remove_all(path, error);
    if (error) Fail("delete", path, error.value());
    return deleted > 0;
}

std::vector<std::string> Files::List(const std::string& folder) {
    std::vector<std::string> names;
    std::error_code error;
    for (fs::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error))
        if (std::error_code ignored; entry->is_regular_file(ignored))
            names.push_back(entry->path().filename().string());
    if (error && error != std::errc::no_such_file_or_directory) Fail("list", folder, error.value());
    std::ranges::sort(names);
    return names;
}

std::vector<std::string> Files::List(const std::string& folder, std::string_view ending) {
    std::vector<std::string> names;
    for (const std::string& file : List(folder))
        if (file.ends_with(ending)) names.push_back(file.substr(0, file.size() - ending.size()));
    return names;
}

std::vector<std::string> Files::ListAll(const std::string& folder) {
    std::vector<std::string> paths;
    std::error_code error;
    const size_t root = (fs::path(folder) / "").generic_string().size();
    for (fs::recursive_directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error))
        if (std::error_code ignored; entry->is_regular_file(ignored))
            paths.push_back(entry->path().generic_string().substr(root));
    if (error && error != std::errc::no_such_file_or_directory) Fail("list", folder, error.value());
    std::ranges::sort(paths);
    return paths;
}

bool Files::StaysInside(std::string_view path) {
    const auto isBad = [](char c) { return static_cast<uint8_t>(c) < ' ' || c == '\\' || c == ':'; };
    if (std::ranges::any_of(path, isBad)) return false;
    for (;;) {
        const size_t slash = path.find('/');
        const std::string_view part = path.substr(0, slash);
        if (part.empty() || part == "." || part == "..") return false;
        if (slash == path.npos) return true;
        path.remove_prefix(slash + 1);
    }
}

FileWriter::FileWriter(std::string path) : m_path(std::move(path)) {
    CreateFolderOf(m_path);
    m_file = OpenUnfinished(m_path, m_unfinished);
}

FileWriter::~FileWriter() {
    if (m_file < 0) return;
    ::unlink(m_unfinished.c_str());
    ::close(m_file);
}

void FileWriter::Write(std::string_view bytes) { WriteAll(m_file, m_unfinished, bytes); }

void FileWriter::Finish(bool synced) {
    if (synced && ::fsync(m_file) != 0) Fail("write", m_unfinished);
    if (::rename(m_unfinished.c_str(), m_path.c_str()) != 0) Fail("replace", m_path);
    ::close(std::exchange(m_file, -1));
}

FileAppender::FileAppender(const std::string& path) : m_path(path) {
    CreateFolderOf(path);
    m_file = ::open(path.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0666);
    if (m_file < 0) Fail("write", path);
}

FileAppender::~FileAppender() { ::close(m_file); }

void FileAppender::Write(std::string_view text) { WriteAll(m_file, m_path, text); }
