#include "client/files/ResourceIOTool.h"
#include "client/time/StagelBehaviour.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/NameTable.h"
#include "engine/device/Files.h"
#include "engine/device/Web.h"
#include "engine/object/Log.h"
#include "engine/render/Picture.h"
#include "engine/render/Texture.h"

namespace {
/// Even a load that takes no time ends a frame later, so that many loads are spread over several frames.
template<class Result>
Routine LoadLater(std::function<std::shared_ptr<Result>()> load, ResourceIOTool::LoadCallBack<Result> callback) {
    callback(LoadState(), nullptr);
    co_await NextFrame();
    std::shared_ptr<Result> result;
    try {
        result = load();
    } catch (const std::exception& failure) {
        Log::Error(failure.what());
    }
    callback(LoadState::CompleteState(), result);
}

Routine Fetch(std::string url, size_t mostBytes, ResourceIOTool::LoadCallBack<WebRequest> callback) {
    const std::shared_ptr<WebRequest> request = Web::Get(url, mostBytes);
    LoadState state;
    while (!state.isDone) {
        state.UpdateProgress(*request);
        callback(state, request);
        if (!state.isDone) co_await NextFrame();
    }
}

void Start(Routine routine) { StagelBehaviourRuntime::Instance().StartRoutine(std::move(routine)); }
}

std::string ResourceIOTool::ReadStringByFile(const std::string& path) {
    try {
        if (std::optional<std::string> text = Files::Read(path)) return std::move(*text);
        Log::Info("path dont exists ! : ", path);
    } catch (const std::exception& failure) {
        Log::Info("Load text fail ! message:", failure.what());
    }
    return "";
}

std::string ResourceIOTool::ReadStringByResource(std::string_view path) {
    return Assets::FindText(AssetPath(path).name).value_or("");
}

std::string ResourceIOTool::ReadStringByBundle(const std::string& path) {
    const std::shared_ptr<const Bundle> bundle = Bundle::Open(path);
    const std::vector<std::string> files = bundle->Paths();
    if (files.empty()) throw std::runtime_error(path + " is empty");
    return *bundle->Read(files.front());
}

std::shared_ptr<Texture> ResourceIOTool::ReadTextureByFile(const std::string& path) {
    return Texture::FromFile(Files::ReadExisting(path));
}

bool ResourceIOTool::WriteTexture2DByFile(const std::string& path, const Picture& picture) {
    return CreateFile(path, picture.ToPng());
}

bool ResourceIOTool::CreateFile(const std::string& path, std::string_view bytes) {
    try {
        Files::Write(path, bytes);
        return true;
    } catch (const std::exception& failure) {
        Log::Error("File Create Fail! \n", failure.what());
        return false;
    }
}

void ResourceIOTool::DeleteFile(const std::string& path) {
    if (!Files::Exists(path) || Files::IsFolder(path))
        Log::Info("File:[", path, "] dont exists");
    else
        Files::Delete(path);
}

void ResourceIOTool::ResourceLoadAsync(const std::string& path, const std::type_info* resType,
                                       LoadCallBack<Asset> callback) {
    const auto load = [path, resType] {
        const std::vector<LoadedAsset> found = Assets::LoadAll(AssetPath(path).name, resType);
        return found.empty() ? throw std::runtime_error(path + " is missing") : found.front().asset;
    };
    Start(LoadLater<Asset>(load, std::move(callback)));
}

void ResourceIOTool::AssetsBundleLoadAsync(const std::string& path, LoadCallBack<const Bundle> callback) {
    Start(LoadLater<const Bundle>([path] { return Bundle::Open(path); }, std::move(callback)));
}

void ResourceIOTool::WWWLoadAsync(const std::string& url, size_t mostBytes, LoadCallBack<WebRequest> callback) {
    Start(Fetch(url, mostBytes, std::move(callback)));
}
