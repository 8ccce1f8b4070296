#pragma once
#include "engine/object/Component.h"
#include "spare/toolbox/files/FrameworkExtension.h"
#include <set>

class AssetLoadRequest;

/// Loads assets of the bundle module for an object, and gives them back when that ends. It holds each name once.
class ResourceLoader : public Component {
public:
    /// Tells which asset a number means.
    void SetParseAssetPath(GameFunction<std::string, int> func) { m_parseAssetFunc = std::move(func); }

    std::shared_ptr<AssetLoadRequest> LoadAsset(const std::string& assetName);
    std::shared_ptr<AssetLoadRequest> LoadAsset(int assetId) { return LoadAsset(m_parseAssetFunc(assetId)); }
    void ReleaseAsset(const std::string& assetName);
    void ReleaseAsset(int assetId) { ReleaseAsset(m_parseAssetFunc(assetId)); }

private:
    void OnDestroy() override;

    std::set<std::string> m_loadedAssets;
    GameFunction<std::string, int> m_parseAssetFunc;
};
