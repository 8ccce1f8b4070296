#pragma once
#include "engine/assets/Bundle.h"
#include "spare/toolbox/bundles/ReferencePool.h"
#include "spare/toolbox/files/FrameworkExtension.h"
#include <map>

/// A bundle of the module: how far it is loaded, which bundles it needs, and how many need it. It goes on loading only
/// when `IsDone` is called.
class BundleObject : public ReferenceObject<BundleObject>, public std::enable_shared_from_this<BundleObject> {
public:
    enum class BundleState { None = 0, Wait = 1, LoadingDepend = 2, Loading = 3, Done = 4 };

    std::string BundleName;
    std::shared_ptr<const ::Bundle> Bundle; // none before it is done, and after a failure
    BundleState state = BundleState::None;
    std::vector<std::shared_ptr<BundleObject>> Depends;
    int InnerRef = 0;    // bundles that need it
    int ExternalRef = 0; // callers that hold it
    int Uses = 0; // how often it went back to the pool. A request that remembers another number meant another bundle

    void Init(const std::string& bundleName, std::vector<std::shared_ptr<BundleObject>> depends);
    void StartLoadBundle();
    bool IsDone();
    void TickLoad();

    /// The asset of exactly that kind; none before the bundle is loaded. After that the first answer for a name stays,
    /// also when it is none.
    template<class T> std::shared_ptr<T> LoadAsset(const std::string& assetName);

    void IncreaseDepend(bool isInner) { ++(isInner ? InnerRef : ExternalRef); }
    /// True when that was the last, and the bundle is released.
    bool DecreaseDepend(bool isInner);
    std::string GetRefInfo() const;

    void CleanUp() override;
    void CopyFrom(const BundleObject&) override {}

private:
    bool TurnState(BundleState bundleState);
    void ReleaseBundle();

    struct Taken {
        std::type_index kind;
        std::shared_ptr<Asset> asset;
    };
    std::map<std::string, Taken> m_assets;
};
