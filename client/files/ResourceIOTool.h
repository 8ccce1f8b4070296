#pragma once
#include "client/events/Callbacks.h"
#include "client/files/LoadState.h"
#include <string>

class Asset;
class Bundle;
struct Picture;
class Texture;
class WebRequest;

/// Reads and writes whole files of the client. What fails is logged, unless said otherwise.
class ResourceIOTool {
public:
    /// The text of a file; empty when there is none.
    static std::string ReadStringByFile(const std::string& path);
    /// The text of an asset by its path, with or without extension; empty when there is none.
    static std::string ReadStringByResource(std::string_view path);
    /// The first text in a bundle's file. Throws when there is none.
    static std::string ReadStringByBundle(const std::string& path);
    /// Throws when it is no picture.
    static std::shared_ptr<Texture> ReadTextureByFile(const std::string& path);

    /// Replaces the file whole or not at all, and returns whether it stands.
    static bool CreateFile(const std::string& path, std::string_view bytes);
    static bool WriteStringByFile(const std::string& path, std::string_view content) {
        return CreateFile(path, content);
    }
    /// As PNG.
    static bool WriteTexture2DByFile(const std::string& path, const Picture& picture);
    static void DeleteFile(const std::string& path);

    /// Called in every frame with the progress of a load, and at the end with its result: none after a failure.
    template<class Result> using LoadCallBack = CallBack<const LoadState&, std::shared_ptr<Result>>;
    /// The first asset at a path, of exactly one kind or of any.
    static void ResourceLoadAsync(const std::string& path, const std::type_info* resType, LoadCallBack<Asset> callback);
    static void AssetsBundleLoadAsync(const std::string& path, LoadCallBack<const Bundle> callback);
    /// An answer of so many bytes at most. The request comes with every call.
    static void WWWLoadAsync(const std::string& url, size_t mostBytes, LoadCallBack<WebRequest> callback);
};
