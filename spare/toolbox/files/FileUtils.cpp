#include "spare/toolbox/files/FileUtils.h"
#include "client/time/StagelBehaviour.h"
#include "client/toolbox/files/MD5Utils.h"
#include "engine/device/Files.h"
#include "engine/device/Web.h"
#include "engine/object/Log.h"
#include "spare/toolbox/files/FileTool.h"
#include <filesystem>

namespace fs = std::filesystem;

namespace {
Routine Fetch(std::string address, CallBack<std::string> callback) {
    const std::shared_ptr<WebRequest> request = Web::Get(std::move(address), 4'000'000);
    co_await request;
    if (request->Error().empty()) callback(request->Body());
}

void Copy(const fs::path& from, const fs::path& to, bool overwrite) {
    if (overwrite) return Files::Write(to.string(), Files::Read(from.string()).value()); // the old one stays until then
    fs::create_directories(to.parent_path());
    fs::copy_file(from, to);
}
}

std::optional<std::string> FileUtils::LoadByteFileByPath(const std::string& path) {
    std::optional<std::string> bytes = Files::Read(path);
    if (!bytes) Log::Info("path dont exists ! : ", path);
    return bytes;
}

std::string FileUtils::LoadTextFileByPath(const std::string& path) { return LoadByteFileByPath(path).value_or(""); }

std::optional<std::vector<std::string>> FileUtils::LoadTextFileLineByPath(const std::string& path) {
    const std::optional<std::string> text = LoadByteFileByPath(path);
    if (!text) return std::nullopt;
    std::vector<std::string> lines;
    std::string_view rest = *text;
    while (!rest.empty()) {
        const size_t end = std::min(rest.find('\n'), rest.size());
        std::string_view line = rest.substr(0, end);
        if (line.ends_with('\r')) line.remove_suffix(1);
        lines.emplace_back(line);
        rest.remove_prefix(std::min(end + 1, rest.size()));
    }
    return lines;
}

bool FileUtils::CreateFile(const std::string& path, std::string_view data) {
    if (path.empty()) return false;
    try {
        Files::Write(path, data);
        return true;
    } catch (const std::exception& failure) {
        Log::Error("File written fail: ", path, "  ---:", failure.what());
        return false;
    }
}

bool FileUtils::DeleteFile(const std::string& path) {
    try {
        fs::remove(path);
        Log::Info("File Delete: ", path);
        return true;
    } catch (const std::exception& failure) {
        Log::Error("File delete fail: ", path, "  ---:", failure.what());
        return false;
    }
}

void FileUtils::MoveFile(const std::string& oldFilePath, const std::string& newFilePath, bool overwrite) {
    std::error_code ignored;
    if (!Files::Exists(oldFilePath) || fs::equivalent(oldFilePath, newFilePath, ignored)) return;
    Copy(oldFilePath, newFilePath, overwrite);
    fs::remove(oldFilePath);
}

void FileUtils::CopyDirectory(const std::string& oldDirectory, const std::string& newDirectory, bool overwrite) {
    for (const std::string& file : Files::ListAll(oldDirectory))
        Copy(oldDirectory + "/" + file, newDirectory + "/" + file, overwrite);
}

std::string FileUtils::GetFileMD5(const std::string& filePath) { return MD5Utils::GetFileMD5(filePath); }

void FileUtils::LoadTxtFile(const std::string& address, CallBack<std::string> callback) {
    StagelBehaviourRuntime::Instance().StartRoutine(Fetch(address, std::move(callback)));
}
