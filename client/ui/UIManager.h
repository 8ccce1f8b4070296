#pragma once
#include "client/ui/UISystemEvent.h"
#include "client/ui/UIWindowBase.h"
#include <optional>

class Camera;
class UIAnimManager;
class UILayerManager;
class UIStackManager;

/// Opens and closes all windows. A window is known by the name of its template; a closed one is kept and used again.
///
///     UIManager::OpenUIWindow("BagWindow");
///     UIManager::CloseUIWindow<BagWindow>();
///
/// By default a window opens before the camera that its template names. The key "" means the first camera, and a key
/// that no camera has throws. What a window's `OnOpen` throws reaches the caller; all other failures are logged.
class UIManager {
public:
    using CameraKey = std::optional<std::string_view>;

    static void Init();

    /// Opens a closed window of that name, or a new one; one that is open already stays beside it. The callback comes
    /// once the window has entered, which for most windows is before this returns.
    static Ref<UIWindowBase> OpenUIWindow(std::string_view name, CameraKey cameraKey = {}, UICallBack callback = {});
    /// Refreshes the open window of that name, or opens one.
    static Ref<UIWindowBase> OpenGameUI(std::string_view name, CameraKey cameraKey = {});
    /// A closed window of that name, which the next opening uses.
    static Ref<UIWindowBase> PrepareUI(std::string_view name);
    /// Loads the window's template over several frames, then opens it before the first camera.
    static void OpenUIAsync(std::string_view name, UICallBack callback = {});

    /// Closes an open window; throws for any other. The callback comes once it has left, before it closes.
    static void CloseUIWindow(Ref<UIWindowBase> window, bool isPlayAnim = true, UICallBack callback = {});
    /// The newest of that name.
    static void CloseUIWindow(std::string_view name, bool isPlayAnim = true, UICallBack callback = {});
    /// The same when one is open, and nothing otherwise.
    static void CloseGameUI(std::string_view name);
    static void CloseAllUI(bool isPlayerAnim = false);
    /// Those of one type, but for a few names.
    static void CloseAllUI(UIType type, std::initializer_list<std::string_view> staying);
    static void CloseLastUI(UIType type);

    // Out of sight and back, without closing.
    static Ref<UIWindowBase> ShowUI(Ref<UIWindowBase> window);
    static Ref<UIWindowBase> ShowUI(std::string_view name) { return ShowUI(GetUI(name)); }
    static Ref<UIWindowBase> HideUI(Ref<UIWindowBase> window);
    static Ref<UIWindowBase> HideUI(std::string_view name) { return HideUI(GetUI(name)); }
    static void HideOtherUI(std::string_view name);
    static void ShowOtherUI(std::string_view name);

    /// The newest open window of that name, or none.
    static Ref<UIWindowBase> GetUI(std::string_view name);
    /// A closed one that is kept, or none.
    static Ref<UIWindowBase> GetHideUI(std::string_view name);
    static bool GetIsExits(Ref<UIWindowBase> window);
    static bool GetIsExitsHide(Ref<UIWindowBase> window);
    static int GetNormalUICount();
    /// By "BagWindow@0", or by the key that an item inside has; the latter also by the key of input that belongs to it.
    /// Throw when nothing open has it.
    static UIWindowBase& GetUIWindowByEventKey(std::string_view eventKey);
    static UIBase& GetUIBaseByEventKey(std::string_view eventKey);

    /// For good: the next opening makes the window anew.
    static void DestroyUI(Ref<UIWindowBase> window);
    static void DestroyAllActiveUI();
    static void DestroyAllHideUI();
    static void DestroyAllUI();

    // The same by window class.
    template<class T> static Ref<T> OpenUIWindow(CameraKey cameraKey = {}, UICallBack callback = {}) {
        return As<T>(OpenUIWindow(TypeName<T>(), cameraKey, std::move(callback)));
    }
    template<class T> static Ref<T> OpenGameUI(CameraKey cameraKey = {}) {
        return As<T>(OpenGameUI(TypeName<T>(), cameraKey));
    }
    template<class T> static void OpenUIAsync(UICallBack callback = {}) {
        OpenUIAsync(TypeName<T>(), std::move(callback));
    }
    template<class T> static void CloseUIWindow(bool isPlayAnim = true, UICallBack callback = {}) {
        CloseUIWindow(TypeName<T>(), isPlayAnim, std::move(callback));
    }
    template<class T> static void CloseGameUI() { CloseGameUI(TypeName<T>()); }
    template<class T> static Ref<T> GetUI() { return As<T>(GetUI(TypeName<T>())); }
    template<class T> static Ref<T> GetHideUI() { return As<T>(GetHideUI(TypeName<T>())); }

    static Camera& GetCamera(std::string_view cameraKey = "");
    static std::vector<std::string> GetCameraNames();
    static void ChangeUICamera(UIWindowBase& window, std::string_view cameraKey);
    static void ResetUICamera(UIWindowBase& window);
    /// While off, players can't use the interface.
    static void SetEventSystemEnable(bool enable);

    /// What all windows stand on, and its parts.
    static Scenode& UIManagerGo();
    static void SetUIManager(Scenode& root);
    static UILayerManager& Layers();
    static UIAnimManager& Anims();
    static UIStackManager& Stacks();

private:
    template<class T> static Ref<T> As(const Ref<UIWindowBase>& window) {
        return window ? Ref<T>(dynamic_cast<T&>(*window)) : nullptr;
    }
};
