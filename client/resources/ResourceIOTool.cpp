#include "client/resources/ResourceIOTool.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/NameTable.h"
#include "engine/device/Files.h"
#include "engine/object/Log.h"
#include "engine/render/Picture.h"
#include "engine/render/Texture.h"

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
    std::optional<std::string> bytes = Files::Read(path);
    if (!bytes) throw std::runtime_error(path + " is missing");
    return Texture::FromFile(std::move(*bytes));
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
    if (!Files::Exists(path))
        Log::Info("File:[", path, "] dont exists");
    else
        Files::Delete(path);
}
