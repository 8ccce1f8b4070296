#include "client/states/ApplicationStatusManager.h"
#include "engine/object/Guard.h"

namespace {
/// Calls back for every window of a name that opens while this lives.
struct Openings {
    Openings(std::string_view name, UICallBack callback) : name(name), callback(std::move(callback)) {
        UISystemEvent::RegisterEvent(name, UIEvent::OnOpen, this->callback);
    }
    ~Openings() { UISystemEvent::RemoveEvent(name, UIEvent::OnOpen, callback); }
    const std::string_view name;
    const UICallBack callback;
};
}

Routine IApplicationStatus::InChangeScene(CallBack<> handle) {
    if (handle) Guard("change of scene", handle);
    co_return;
}

Ref<UIWindowBase> IApplicationStatus::OpenUI(std::string_view name) {
    // The window must belong to the state before its `OnOpen` runs, which may enter the next state or fail.
    const Openings openings(name, [this](UIWindowBase& window) { m_uiList.push_back(window); });
    return UIManager::OpenUIWindow(name, "");
}

void IApplicationStatus::TakeIn(UIWindowBase& window) {
    if (ApplicationStatusManager::Current() == this)
        m_uiList.push_back(window);
    else
        UIManager::CloseUIWindow(window, false);
}

void IApplicationStatus::CloseUI(Ref<UIWindowBase> ui, bool isPlayAnim) {
    const auto found = ui ? std::ranges::find(m_uiList, ui) : m_uiList.end();
    if (found == m_uiList.end()) {
        Log::Error("UI window no open from status :", ui ? ui->Node().Name() : "null");
        return;
    }
    m_uiList.erase(found);
    UIManager::CloseUIWindow(ui, isPlayAnim);
}

void IApplicationStatus::CloseAllUI(bool isPlayAnim) {
    for (const Ref<UIWindowBase>& ui : std::exchange(m_uiList, {}))
        if (ui && UIManager::GetIsExits(ui)) UIManager::CloseUIWindow(ui, isPlayAnim);
}

Ref<UIWindowBase> IApplicationStatus::GetUI(std::string_view name) const {
    for (const Ref<UIWindowBase>& ui : m_uiList)
        if (ui && ui->Node().Name() == name) return ui;
    return nullptr;
}

std::vector<Ref<UIWindowBase>> IApplicationStatus::GetUIList(bool isSort) const {
    std::vector<Ref<UIWindowBase>> list = m_uiList;
    if (!isSort) return list;
    std::erase_if(list, [](const Ref<UIWindowBase>& ui) { return !ui; });
    std::ranges::stable_sort(
        list, {}, [](const Ref<UIWindowBase>& ui) { return std::pair(ui->m_UIType, ui->Node().SiblingIndex()); });
    return list;
}
