#include "spare/toolbox/bundles/ModuleResource.h"

namespace {
std::string ThreeDigits(int number) {
    const std::string digits = Str(number);
    return std::string(digits.size() < 3 ? 3 - digits.size() : 0, '0') + digits;
}
}

void BundleObject::Init(const std::string& bundleName, std::vector<std::shared_ptr<BundleObject>> depends) {
    TurnState(BundleState::Wait);
    BundleName = bundleName;
    Depends = std::move(depends);
    for (const std::shared_ptr<BundleObject>& depend : Depends) depend->IncreaseDepend(true);
}

bool BundleObject::TurnState(BundleState bundleState) {
    const auto isNext = static_cast<int>(bundleState) == static_cast<int>(state) + 1;
    if (bundleState != BundleState::None && !isNext) return false;
    if (bundleState == BundleState::Loading)
        for (const std::shared_ptr<BundleObject>& depend : Depends)
            if (!depend->IsDone()) return false;
    state = bundleState;
    return true;
}

void BundleObject::StartLoadBundle() {
    if (!TurnState(BundleState::LoadingDepend)) return;
    for (const std::shared_ptr<BundleObject>& depend : Depends) depend->StartLoadBundle();
}

bool BundleObject::IsDone() {
    TickLoad();
    return state == BundleState::Done;
}

void BundleObject::TickLoad() {
    if (!TurnState(BundleState::Loading)) return;
    // If this object is released meanwhile, it may serve another bundle. Then the file that comes late is closed again.
    ModuleResource::instance().LoadBundleAsync(
        BundleName, [self = shared_from_this(), use = Uses](const std::shared_ptr<const ::Bundle>& bundle) {
            if (self->Uses != use) return;
            self->Bundle = bundle;
            if (bundle) ModuleResource::instance().loaded.Add(self->BundleName, bundle);
            self->TurnState(BundleState::Done);
        });
}

bool BundleObject::DecreaseDepend(bool isInner) {
    int& count = isInner ? InnerRef : ExternalRef;
    if (count <= 0) {
        Log::Error("DecreaseDepend Error name = ", BundleName, "  isInner = ", isInner ? "True" : "False",
                   "  InnerRef = ", InnerRef, " ExternalRef = ", ExternalRef);
        return false;
    }
    --count;
    if (InnerRef > 0 || ExternalRef > 0) return false;
    ReleaseBundle();
    return true;
}

void BundleObject::ReleaseBundle() {
    for (const std::shared_ptr<BundleObject>& depend : Depends)
        if (depend->DecreaseDepend(true)) ModuleResource::instance().ReleaseBundleObject(depend);
    if (Bundle) ModuleResource::instance().loaded.Remove(BundleName);
}

std::string BundleObject::GetRefInfo() const {
    return Str("[D = ", ThreeDigits(ExternalRef), "] [Din = ", ThreeDigits(InnerRef), "]  ", BundleName);
}

void BundleObject::CleanUp() {
    ++Uses;
    Bundle = nullptr;
    TurnState(BundleState::None);
    BundleName.clear();
    Depends.clear();
    m_assets.clear();
    InnerRef = ExternalRef = 0;
}
