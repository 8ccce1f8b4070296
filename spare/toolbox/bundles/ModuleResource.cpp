#include "spare/toolbox/bundles/ModuleResource.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/object/Guard.h"
#include "spare/toolbox/bundles/AssetLoadRequest.h"

namespace {
struct State {
    Ref<ModuleResource> instance;
};

bool IsForDevelopers(std::string_view platform) { return platform == "WindowsPlayer" || platform.ends_with("Editor"); }
}

ModuleResource& ModuleResource::instance() {
    Ref<ModuleResource>& instance = Service<State>().instance;
    if (!instance) instance = Scenode::Create(TypeName<ModuleResource>()).Add<ModuleResource>();
    return *instance;
}

Routine ModuleResource::AssetsPrepare() {
    const EAssetLoadType type = FrameworkSetting::AssetLoadType();
    if (type == EAssetLoadType::DataBase) co_return;
    const AssetFolder folder =
        type == EAssetLoadType::Bundle ? DefineFullPath::Project() : DefineFullPath::Persistent();
    m_serializeBundleMap = LSerialize::Load<LSerializeBundleMap>(folder.BundleMapFilePath(), false);
    Routine load = LoadBundleManifest();
    co_await load;
}

Routine ModuleResource::LoadBundleManifest() {
    const std::string name = Lower(DefineDirName::Bundle).append(DefineFileExtension::bundle);
    const CallBack<std::shared_ptr<const Bundle>> take = [this](const std::shared_ptr<const Bundle>& bundle) {
        if (bundle) m_bundleManifest = BundleManifest::Read(*bundle);
    };
    Routine load = OpenBundle(GetBundleFullPath(name), take);
    co_await load;
}

void ModuleResource::LoadBundleAsync(const std::string& bundleName, CallBack<std::shared_ptr<const Bundle>> completed) {
    StartRoutine(OpenBundle(GetBundleFullPath(bundleName), std::move(completed)));
}

Routine ModuleResource::OpenBundle(std::string path, CallBack<std::shared_ptr<const Bundle>> completed) {
    co_await NextFrame();
    std::shared_ptr<const Bundle> bundle;
    Guard("bundle", [&] { bundle = Bundle::Open(path); });
    completed(bundle);
}

std::shared_ptr<AssetLoadRequest> ModuleResource::LoadAssetAsync(const std::string& assetName, bool isIncreaseDepend) {
    if (FrameworkSetting::AssetLoadType() == EAssetLoadType::DataBase)
        return std::make_shared<AssetLoadRequest>(assetName, nullptr, RequestState::OK);
    const std::shared_ptr<BundleObject> bundle = instance().GetBundleObjectByAssetName(assetName);
    if (!bundle) {
        Log::Error("bundle Load error ", assetName);
        return std::make_shared<AssetLoadRequest>(assetName, nullptr, RequestState::IOError);
    }
    if (isIncreaseDepend) bundle->IncreaseDepend(false);
    bundle->StartLoadBundle();
    auto request = std::make_shared<AssetLoadRequest>(assetName, bundle, RequestState::NONE);
    request->keepWaiting();
    return request;
}

bool AssetLoadRequest::keepWaiting() {
    if (Code != RequestState::NONE) return false;
    if (!IsHeld())
        Code = RequestState::IOError;
    else if (m_bundle->IsDone())
        Code = RequestState::OK;
    return Code == RequestState::NONE;
}

void ModuleResource::ReleaseAsset(const std::string& assetName) {
    if (FrameworkSetting::AssetLoadType() == EAssetLoadType::DataBase || !m_serializeBundleMap) return;
    const std::string* const name = m_serializeBundleMap->GetBundleName(assetName);
    const std::shared_ptr<BundleObject>* const found = name ? m_allAssets.TryGetValue(*name) : nullptr;
    if (!found) return;
    const std::shared_ptr<BundleObject> bundle = *found;
    if (bundle->DecreaseDepend(false)) ReleaseBundleObject(bundle);
}

void ModuleResource::ReleaseBundleObject(const std::shared_ptr<BundleObject>& bundle) {
    const std::shared_ptr<BundleObject> released = bundle; // the table may have held the last one
    m_allAssets.Remove(released->BundleName);
    BundleObject::Release(released);
}

std::shared_ptr<BundleObject> ModuleResource::GetBundleObjectByAssetName(const std::string& assetName) {
    const std::string* const name = m_serializeBundleMap ? m_serializeBundleMap->GetBundleName(assetName) : nullptr;
    if (name) return GetBundleObject(*name);
    Log::Warning("bundle object not found. asset name = ", assetName);
    return nullptr;
}

std::shared_ptr<BundleObject> ModuleResource::GetBundleObject(const std::string& bundleName) {
    if (const std::shared_ptr<BundleObject>* known = m_allAssets.TryGetValue(bundleName)) return *known;

    std::vector<std::shared_ptr<BundleObject>> depends;
    m_way.push_back(bundleName);
    if (const auto listed = m_bundleManifest.bundles.find(bundleName); listed != m_bundleManifest.bundles.end())
        for (const std::string& name : listed->second.dependencies)
            if (std::ranges::find(m_way, name) == m_way.end()) // a circle is cut where it closes
                depends.push_back(GetBundleObject(name));
    m_way.pop_back();

    std::shared_ptr<BundleObject> made = BundleObject::Get();
    made->Init(bundleName, std::move(depends));
    m_allAssets.Add(bundleName, made);
    return made;
}

std::string ModuleResource::GetBundleFullPath(const std::string& bundleName) {
    std::string& path = m_bundleFullPath[bundleName];
    if (!path.empty()) return path;
    const DeviceFacts& device = Device::Facts();
    if (device.IsMobile())
        path = AssetFolder::Join(DefineFullPath::Persistent().Bundle(), bundleName);
    else if (IsForDevelopers(device.platform))
        path = AssetFolder::Join(DefineFullPath::Project().Bundle(), bundleName);
    if (path.empty() || !Files::Exists(path)) path = AssetFolder::Join(DefineFullPath::Stream().Bundle(), bundleName);
    return path;
}

std::string ModuleResource::GetFileFullPath(std::string_view fileName) {
    const bool isRuntime = FrameworkSetting::AssetLoadType() == EAssetLoadType::Runtime;
    return AssetFolder::Join(isRuntime ? DefineFullPath::Persistent().File() : std::string(DefineAssetsPath::File),
                             fileName);
}

std::optional<std::string> ModuleResource::LoadFile(std::string_view fileName) {
    return Files::Read(GetFileFullPath(fileName));
}

void ModuleResource::ShowAssetsDic() {
    using Held = std::shared_ptr<BundleObject>;
    m_allAssets.SortByComparer([](const Held& a, const Held& b) { return a->BundleName.compare(b->BundleName); });
    for (const Held& bundle : m_allAssets.Values()) Log::Info(bundle->GetRefInfo());
    Log::Info("ShowBundleDic End");
}
