#include "spare/toolbox/files/ToolZip.h"
#include "engine/device/Files.h"
#include "engine/object/Log.h"
#include "engine/object/Service.h"
#include "spare/toolbox/files/ToolFile.h"
#include <ctime>
#include <zip.h>

namespace {
constexpr int CompressLevel = 6;
constexpr size_t BufferSize = 4096;

struct State {
    GameAction<float> onDecompress;
};

[[noreturn]] void Fail(std::string_view path, const char* why) { throw std::runtime_error(Str(path, ": ", why)); }

struct Discard { // what was not closed is not written
    void operator()(zip_t* archive) const { zip_discard(archive); }
};
using Archive = std::unique_ptr<zip_t, Discard>;

Archive Open(const std::string& path, int flags) {
    int code = 0;
    if (zip_t* const archive = zip_open(path.c_str(), flags, &code)) return Archive(archive);
    zip_error_t error;
    zip_error_init_with_code(&error, code);
    const std::string why = zip_error_strerror(&error);
    zip_error_fini(&error);
    Fail(path, why.c_str());
}

void DecompressFile(zip_t* archive, zip_uint64_t index, std::string_view name, const std::string& folder) {
    const bool isFolder = name.ends_with('/');
    if (isFolder) name.remove_suffix(1);
    if (!Files::StaysInside(name)) Fail(name, "this entry would lie outside the folder");
    const std::string file = Str(folder, "/", name);
    if (isFolder) return Files::CreateFolder(file);

    const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> entry(zip_fopen_index(archive, index, 0), zip_fclose);
    if (!entry) Fail(name, zip_strerror(archive));
    FileWriter writer(file);
    char buffer[BufferSize];
    for (zip_int64_t count; (count = zip_fread(entry.get(), buffer, sizeof buffer)) != 0;) {
        if (count < 0) Fail(name, "this entry is broken");
        writer.Write({buffer, static_cast<size_t>(count)});
    }
    writer.Finish();
}
}

GameAction<float>& ToolZip::OnDecompress() { return Service<State>().onDecompress; }

void ToolZip::Compress(const std::string& sourceDirPath, const std::string& targetFile) {
    if (!Files::IsFolder(sourceDirPath)) Fail(sourceDirPath, "there is no such folder");
    ToolFile::CreateFilePath(targetFile);
    Archive archive = Open(targetFile, ZIP_CREATE | ZIP_TRUNCATE);
    for (const std::string& name : Files::ListAll(sourceDirPath)) {
        if (name.ends_with(".meta") || name.ends_with(".manifest")) continue;
        zip_source_t* const source = zip_source_file(archive.get(), (sourceDirPath + "/" + name).c_str(), 0, -1);
        const zip_int64_t index = source ? zip_file_add(archive.get(), name.c_str(), source, ZIP_FL_ENC_UTF_8) : -1;
        if (index < 0) {
            zip_source_free(source);
            Fail(name, zip_strerror(archive.get()));
        }
        zip_set_file_compression(archive.get(), static_cast<zip_uint64_t>(index), ZIP_CM_DEFLATE, CompressLevel);
        zip_file_set_mtime(archive.get(), static_cast<zip_uint64_t>(index), std::time(nullptr), 0);
    }
    if (zip_close(archive.get()) != 0) Fail(targetFile, zip_strerror(archive.get()));
    archive.release(); // closing has freed it
}

Routine ToolZip::Decompress(std::string sourceFile, std::string targetPath) {
    if (!Files::Exists(sourceFile)) {
        Log::Info("sourceFile not found ", sourceFile);
        co_return;
    }
    ToolFile::CreateDirectory(targetPath);
    {
        const Archive archive = Open(sourceFile, ZIP_RDONLY);
        const auto count = static_cast<zip_uint64_t>(zip_get_num_entries(archive.get(), 0));
        for (zip_uint64_t i = 0; i < count; ++i) {
            const char* const name = zip_get_name(archive.get(), i, ZIP_FL_ENC_GUESS);
            if (!name) Fail(sourceFile, zip_strerror(archive.get()));
            if (*name) DecompressFile(archive.get(), i, name, targetPath);
            OnDecompress()(static_cast<float>(i + 1) / static_cast<float>(count));
        }
    }
    co_await NextFrame();
}
