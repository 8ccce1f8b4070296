#pragma once
#include "engine/object/Scenode.h"
#include "engine/scene/Template.h"
#include "spare/toolbox/bundles/ModuleResource.h"

/// How far a request of the module is.
enum class RequestState { NONE = 0, OK = 1, IOError = 2 };

/// An asset that is on its way: `co_await request;`, then take it. Without a bundle object, as in an editor, it never
/// waits and has nothing.
class AssetLoadRequest {
public:
    AssetLoadRequest(std::string assetName, std::shared_ptr<BundleObject> bundle, RequestState code)
        : AssetName(std::move(assetName)),
          Code(code),
          m_bundle(std::move(bundle)),
          m_use(m_bundle ? m_bundle->Uses : 0) {}

    const std::string AssetName;
    RequestState Code;

    bool keepWaiting();
    bool IsDone() const { return !const_cast<AssetLoadRequest*>(this)->keepWaiting(); }
    void Dispose() { Code = RequestState::NONE; }

    /// None, after a warning, when there is no such asset. A template gives a new object.
    template<class T> auto LoadAsset() {
        if constexpr (std::is_same_v<T, Scenode>) {
            const std::shared_ptr<Template> original = Take<Template>();
            return original ? Ref<Scenode>(original->Create()) : Ref<Scenode>();
        } else {
            return Take<T>();
        }
    }

private:
    template<class T> std::shared_ptr<T> Take() {
        std::shared_ptr<T> asset = IsHeld() ? m_bundle->LoadAsset<T>(AssetName) : nullptr;
        if (!asset) Log::Warning("load asset error. assetName = ", AssetName);
        return asset;
    }
    bool IsHeld() const { return m_bundle && m_bundle->Uses == m_use; }

    std::shared_ptr<BundleObject> m_bundle;
    int m_use; // of the bundle object, which may be released and serve another bundle
};
