#pragma once
#include "client/ui/UIManager.h"
#include "engine/object/Log.h"
#include "engine/object/Registry.h"

/// What the client is busy with as a whole: updating itself, logging in, playing. There is one such state at a time,
/// and it owns the windows that it opens.
class IApplicationStatus {
public:
    virtual ~IApplicationStatus() = default;

    /// Once, before it is first entered.
    virtual void OnCreate() {}
    /// Fills in what the server would have given; outside `Release`, when a developer starts right here.
    virtual void EnterStatusTestData() {}
    virtual void OnEnterStatus() {}
    virtual void OnExitStatus() {}
    virtual void OnUpdate() {}
    virtual void OnGUI() {}
    /// Whether it shows only what came with the game. States that update the content do: they must work whatever was
    /// fetched.
    virtual bool ShowsInstalledContent() const { return false; }
    /// For states with a scene of their own: loads it over several frames, then calls back.
    virtual Routine InChangeScene(CallBack<> handle);

    Ref<UIWindowBase> OpenUI(std::string_view name);
    template<class T> Ref<T> OpenUI() { return OpenUI(TypeName<T>()).template As<T>(); }
    /// A window that has opened only after the state was left closes again.
    template<class T> void OpenUIAsync() {
        UIManager::OpenUIAsync(TypeName<T>(), [this](UIWindowBase& window) { TakeIn(window); });
    }
    void CloseUI(Ref<UIWindowBase> ui, bool isPlayAnim = true);
    template<class T> void CloseUI(bool isPlayAnim = true) {
        const Ref<UIWindowBase> ui = UIManager::GetUI(TypeName<T>());
        if (!ui) Log::Error("UI window no open from status :", TypeName<T>());
        CloseUI(ui, isPlayAnim);
    }
    /// Those that others have closed meanwhile are only forgotten.
    void CloseAllUI(bool isPlayAnim);

    Ref<UIWindowBase> GetUI(std::string_view name) const;
    template<class T> Ref<T> GetUI() const { return GetUI(TypeName<T>()).template As<T>(); }
    int GetUIListCount() const { return static_cast<int>(m_uiList.size()); }
    /// In the order of opening, or from the lowest on the screen to the topmost.
    std::vector<Ref<UIWindowBase>> GetUIList(bool isSort = false) const;
    Ref<UIWindowBase> GetStatusTopUIWindow() const { return m_uiList.empty() ? nullptr : m_uiList.back(); }
    template<class T> bool IsUIOpen() const {
        return std::ranges::any_of(m_uiList, [](const Ref<UIWindowBase>& ui) {
            return ui && typeid(*ui) == typeid(T) &&
                   (ui->windowStatus == WindowStatus::Open || ui->windowStatus == WindowStatus::OpenAnim);
        });
    }

private:
    void TakeIn(UIWindowBase& window);
    std::vector<Ref<UIWindowBase>> m_uiList;
};

/// Makes the state known by its class name. Stands in its source file.
#define STATUS(Type) [[maybe_unused]] static const bool s_knows##Type = Registry<IApplicationStatus>::Add<Type>(#Type);
