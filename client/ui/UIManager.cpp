/*
 * Opens, closes and destroys windows, and keeps each in a table by the name of its node: open,
 * leaving while its exit animation runs, or hidden and ready for reuse. Opening takes the newest
 * hidden window of a name or creates one, which passes through the hidden table too; closing leads
 * back there through Close. All of it works on one shared State, whose root and managers Init
 * finds on first use. Listeners may close windows themselves, so opening, showing and hiding ask
 * after such calls whether the window is still open.
 */
#include "client/ui/UIManager.h"
#include "client/app/ApplicationManager.h"
#include "client/assets/ResourceManager.h"
#include "client/assets/ScenodeManager.h"
#include "client/messaging/Login.h"
#include "client/net/NetworkManager.h"
#include "client/ui/UIAnimManager.h"
#include "client/ui/UILayerManager.h"
#include "client/ui/UIStackManager.h"
#include "engine/input/Pointers.h"
#include "engine/object/Guard.h"
#include "engine/render/SortingGroup.h"
#include "engine/scene/Template.h"

namespace {
/// Windows by name, those of one name in the order in which they came.
class WindowTable {
public:
    using Windows = std::vector<Ref<UIWindowBase>>;

    // The node's name is the key here and in Remove and Has, so a listed window must not have its
    // node renamed, or it can no longer be found.
    void Add(UIWindowBase& window) { m_windows[window.Node().Name()].push_back(window); }
    bool Remove(const Ref<UIWindowBase>& window) {
        const auto found = m_windows.find(window->Node().Name());
        return found != m_windows.end() && std::erase(found->second, window) > 0;
    }
    bool Has(const Ref<UIWindowBase>& window) {
        if (!window) return false;
        const Windows& windows = Of(window->Node().Name());
        return std::ranges::find(windows, window) != windows.end();
    }
    /// Empty when there is none; windows destroyed by others are gone from it.
    const Windows& Of(std::string_view name) {
        // Lets an unknown name give a valid reference without adding an entry to the map.
        static const Windows none;
        const auto found = m_windows.find(name);
        if (found == m_windows.end()) return none;
        std::erase(found->second, nullptr);
        // This is the live list, so a loop over it must not open or close windows of that name.
        // Such loops take the copy from All instead.
        return found->second;
    }
    Ref<UIWindowBase> Last(std::string_view name) { return Of(name).empty() ? nullptr : Of(name).back(); }
    Windows All() const {
        Windows all;
        for (const auto& [name, windows] : m_windows)
            std::ranges::copy_if(windows, std::back_inserter(all), [](const auto& window) { return bool(window); });
        return all;
    }

private:
    std::map<std::string, Windows, std::less<>> m_windows;
};

/// The battle, and over all else what the tutorial lifts. Templates name them before any window is there.
const bool s_hasLayers = (SortingGroup::SetLayers({"Default", "WarSceneBG", "RoleLayer", "Guide"}), true);

struct State {
    Ref<Scenode> root;
    Ref<UILayerManager> layers;
    Ref<UIAnimManager> anims;
    Ref<UIStackManager> stacks;
    WindowTable open, leaving, hidden;
};

void AddUI(UIWindowBase& window) {
    Service<State>().open.Add(window);
    window.Show();
}

void AddHideUI(UIWindowBase& window) {
    Service<State>().hidden.Add(window);
    window.Hide();
}

void RemoveUI(const Ref<UIWindowBase>& window) {
    if (!window) throw std::runtime_error("UIManager: RemoveUI error UI is null: !");
    WindowTable& open = Service<State>().open;
    const std::string& name = window->Node().Name();
    // The two errors tell apart that no window of this name is open, and that others are but not
    // this one.
    if (open.Of(name).empty())
        throw std::runtime_error(
            Str("UIManager: RemoveUI error dont find UI name: ->", name, "<-  ", window->UIEventKey()));
    if (!open.Remove(window))
        throw std::runtime_error(Str("UIManager: RemoveUI error dont find UI: ->", name, "<-  ", window->UIEventKey()));
}

/// The first number from the count of open windows up that no other on the screen has: their input is known by it.
int GetUIID(std::string_view name) {
    State& state = Service<State>();
    // With 0, 1 and 2 open and 0 then destroyed, the count is 2, which is taken, so the next
    // window gets 3. Hidden windows need no check, since PrepareUI creates one only when none of
    // the name is hidden.
    int id = static_cast<int>(state.open.Of(name).size());
    const auto isTaken = [&](WindowTable& table) {
        return std::ranges::any_of(table.Of(name), [&](const auto& window) { return window->UIID() == id; });
    };
    while (isTaken(state.open) || isTaken(state.leaving)) ++id;
    return id;
}

Ref<UIWindowBase> CreateUIWindow(const std::string& name) {
    const Ref<Scenode> node = ScenodeManager::CreateScenodeByPool(name, UIManager::UIManagerGo());
    const Ref<UIWindowBase> window = node ? node->Get<UIWindowBase>() : nullptr;
    if (!window) {
        // Given back before the throw, so that a template without a window leaves no node under
        // the root.
        ScenodeManager::DestroyScenodeByPool(node);
        throw std::runtime_error(Str("the template ", name, " is no window"));
    }
    // Listeners to this event see the window before InitWindow has given it its number.
    UISystemEvent::Dispatch(*window, UIEvent::OnInit);
    window->windowStatus = WindowStatus::Create;
    Guard(name + "OnInit Exception", [&] { window->InitWindow(GetUIID(name)); });
    // New windows start out as hidden ones, so OpenUIWindow can treat new and reused windows
    // alike.
    AddHideUI(*window);
    UIManager::Layers().SetLayer(*window, {});
    return window;
}

// What the first round causes to open is closed in the second, but what the second opens stays.
// Windows that keep opening each other therefore cannot hold this up forever.
template<class Goes> void CloseWhere(Goes goes, bool isPlayAnim) {
    for (int time = 0; time < 2; ++time) // closing one may open another, such as a reward after its story
        for (const Ref<UIWindowBase>& window : Service<State>().open.All())
            if (UIManager::GetIsExits(window) && goes(*window)) // one may have closed others
                UIManager::CloseUIWindow(window, isPlayAnim);
}

/// Closed windows still hold data of the last player.
const bool s_isOfLogin = Login::Forget(&UIManager::DestroyAllHideUI);

// Searches depth first, and looks at a part before its items.
UIBase* FindByKey(UIBase& part, std::string_view eventKey) {
    if (part.UIEventKey() == eventKey) return &part;
    for (const Ref<UIBase>& item : part.Items())
        if (UIBase* found = item ? FindByKey(*item, eventKey) : nullptr) return found;
    return nullptr;
}

/// Takes a window off the screen, whatever its state.
void Close(UIWindowBase& window) {
    // Finds nothing when the window closes without an animation, as it was never added there.
    Service<State>().leaving.Remove(window);
    window.windowStatus = WindowStatus::Close;
    UISystemEvent::Dispatch(window, UIEvent::OnClose);
    Guard(window.UIName() + " OnClose Exception", [&] { window.OnClose(); });
    UIManager::Stacks().OnUIClose(window);
    // From here on PrepareUI can hand the window out again. A window of the same name opened from
    // OnClose is therefore a different one, while a listener to OnClosed may already get this one
    // back.
    AddHideUI(window);
    UISystemEvent::Dispatch(window, UIEvent::OnClosed);
}

// Leaves the tables alone: whoever calls it has to take the window out of them.
void Destroy(UIWindowBase& window) {
    UIAnimManager::StopAnim(window);
    UISystemEvent::Dispatch(window, UIEvent::OnDestroy);
    Guard("OnDestroy", [&] { window.Dispose(); });
    UIManager::Stacks().OnUIClose(window);         // an open or leaving window is still in the stack
    ScenodeManager::DestroyScenode(window.Node()); // not parked: it is full of what it last showed
}
}

void UIManager::Init() {
    // A root that has been destroyed counts as none, so the next access sets everything up again.
    if (Service<State>().root) return;
    // A root that already stands in the scene is preferred to one from the pool.
    Ref<Scenode> root = Scenode::FindActive("UIManager");
    if (!root) root = ScenodeManager::CreateScenodeByPool("UIManager");
    SetUIManager(*root);
    ApplicationManager::s_OnApplicationQuit.AddFor(root, [] {
        NetworkManager::DisConnect();
        NetworkManager::Dispose();
    });
}

// The root has to carry all three managers as its own components, since the accessors below
// dereference them.
void UIManager::SetUIManager(Scenode& root) {
    State& state = Service<State>();
    state.root = root;
    state.layers = root.Get<UILayerManager>();
    state.anims = root.Get<UIAnimManager>();
    state.stacks = root.Get<UIStackManager>();
}

// The comma runs Init first, so no caller has to care about being the first.
Scenode& UIManager::UIManagerGo() { return Init(), *Service<State>().root; }
UILayerManager& UIManager::Layers() { return Init(), *Service<State>().layers; }
UIAnimManager& UIManager::Anims() { return Init(), *Service<State>().anims; }
UIStackManager& UIManager::Stacks() { return Init(), *Service<State>().stacks; }

// Opening

Ref<UIWindowBase> UIManager::OpenUIWindow(std::string_view name, CameraKey cameraKey, UICallBack callback) {
    constexpr size_t MostAlike = 20; // servers open some, such as questions, and might never stop
    State& state = Service<State>();
    // Asked before anything is created. Windows are added one at a time, so the count cannot jump
    // past the limit, and those still leaving do not count.
    if (state.open.Of(name).size() == MostAlike) throw std::runtime_error(Str(MostAlike, " ", name, "s are open"));
    // The window is still in the hidden table at this point. If the camera key turns out to be
    // unknown, it simply stays there for the next opening.
    const Ref<UIWindowBase> window = PrepareUI(name);
    Layers().GetUICameraDataByKey(cameraKey.value_or(window->cameraKey)); // throws while nothing is open yet
    state.hidden.Remove(window);
    AddUI(*window);
    Stacks().OnUIOpen(*window);
    Layers().SetLayer(*window, cameraKey);
    window->windowStatus = WindowStatus::OpenAnim;
    const auto isOpen = [&window] { return GetIsExits(window); }; // each step may close it again
    UISystemEvent::Dispatch(*window, UIEvent::OnOpen);
    if (isOpen()) window->OnOpen();
    if (isOpen()) UISystemEvent::Dispatch(*window, UIEvent::OnOpened);
    if (isOpen()) Anims().StartEnterAnim(*window, std::move(callback));
    // The window may be closed again by now, through a listener or its own OnOpen. GetIsExits
    // tells.
    return window;
}

// In both cases the window is left in the hidden table; OpenUIWindow takes it out.
Ref<UIWindowBase> UIManager::PrepareUI(std::string_view name) {
    const Ref<UIWindowBase> window = GetHideUI(name);
    return window ? window : CreateUIWindow(std::string(name));
}

// Keeps to one window of the name: if one is open it is refreshed where it is, and the camera key
// goes unused.
Ref<UIWindowBase> UIManager::OpenGameUI(std::string_view name, CameraKey cameraKey) {
    const Ref<UIWindowBase> window = GetUI(name);
    if (!window) return OpenUIWindow(name, cameraKey);
    window->Refresh();
    return window;
}

void UIManager::OpenUIAsync(std::string_view name, UICallBack callback) {
    ResourceManager::LoadAsync<Template>(
        name, [name = std::string(name), callback = std::move(callback)](const std::shared_ptr<Template>& loaded) {
            // The empty key is not the same as none: the window goes to the first camera, whatever
            // its own cameraKey says.
            OpenUIWindow(name, "", callback);
            if (loaded) ResourceManager::DestoryAssetsCounter(name); // the window holds a reference of its own
        });
}

// Closing

void UIManager::CloseUIWindow(Ref<UIWindowBase> window, bool isPlayAnim, UICallBack callback) {
    // Throws for a window that is leaving or already closed, so a second close ends here before it
    // has changed anything.
    RemoveUI(window);
    UIAnimManager::StopAnim(*window);
    // Done before the exit animation starts, so that the window no longer reacts while it leaves.
    window->RemoveAllListener();
    if (!isPlayAnim) {
        // The window is closed even if the callback throws, and the caller still gets the
        // exception. Otherwise it would be in no table at all, neither open nor hidden.
        try {
            callback(*window);
        } catch (...) {
            Close(*window);
            throw;
        }
        return Close(*window);
    }
    window->windowStatus = WindowStatus::CloseAnim;
    // GetUI no longer finds the window, but its number stays taken until Close, so a new one of
    // the same name cannot share it.
    Service<State>().leaving.Add(*window);
    Anims().StartExitAnim(*window, [callback = std::move(callback)](UIWindowBase& closing) {
        Guard("window callback", [&] { callback(closing); });
        Close(closing);
    });
}

// Closes the last opened window of the name and logs an error when there is none; CloseGameUI does
// the same without the error.
void UIManager::CloseUIWindow(std::string_view name, bool isPlayAnim, UICallBack callback) {
    if (const Ref<UIWindowBase> window = GetUI(name))
        CloseUIWindow(window, isPlayAnim, std::move(callback));
    else
        Log::Error("CloseUIWindow Error UI ->", name, "<-  not Exist!");
}

void UIManager::CloseGameUI(std::string_view name) {
    if (const Ref<UIWindowBase> window = GetUI(name)) CloseUIWindow(window);
}

void UIManager::CloseAllUI(bool isPlayerAnim) {
    CloseWhere([](const UIWindowBase&) { return true; }, isPlayerAnim);
}
void UIManager::CloseAllUI(UIType type, std::initializer_list<std::string_view> staying) {
    CloseWhere(
        [&](const UIWindowBase& window) {
            return window.m_UIType == type && !std::ranges::count(staying, window.Node().Name());
        },
        true);
}

void UIManager::CloseLastUI(UIType type) { Stacks().CloseLastUIWindow(type); }

// Out of sight and back

Ref<UIWindowBase> UIManager::ShowUI(Ref<UIWindowBase> window) {
    // Set before the event, so listeners see the new status. A window that is not open gets the
    // status and the event, but is not shown.
    window->windowStatus = WindowStatus::Open;
    UISystemEvent::Dispatch(*window, UIEvent::OnShow);
    if (!GetIsExits(window)) return window; // a listener has closed it
    Guard(window->UIName() + " OnShow Exception", [&] {
        window->Show();
        window->OnShow();
    });
    return window;
}

// The window only goes out of sight: it stays in the open table, is still found by GetUI and keeps
// its number. The hidden table is for closed windows.
Ref<UIWindowBase> UIManager::HideUI(Ref<UIWindowBase> window) {
    window->windowStatus = WindowStatus::Hide;
    UISystemEvent::Dispatch(*window, UIEvent::OnHide);
    if (!GetIsExits(window)) return window;
    Guard(window->UIName() + " OnHide Exception", [&] {
        window->Hide();
        window->OnHide();
    });
    return window;
}

void UIManager::HideOtherUI(std::string_view name) {
    // The list is a copy, in which a window destroyed by an earlier listener has become null. All
    // windows of the given name are spared, not just one.
    for (const Ref<UIWindowBase>& window : Service<State>().open.All())
        if (window && window->UIName() != name) HideUI(window);
}

// Shows each of them, including those that had been hidden one by one before HideOtherUI.
void UIManager::ShowOtherUI(std::string_view name) {
    for (const Ref<UIWindowBase>& window : Service<State>().open.All())
        if (window && window->UIName() != name) ShowUI(window);
}

// Finding

Ref<UIWindowBase> UIManager::GetUI(std::string_view name) { return Service<State>().open.Last(name); }
Ref<UIWindowBase> UIManager::GetHideUI(std::string_view name) { return Service<State>().hidden.Last(name); }
bool UIManager::GetIsExits(Ref<UIWindowBase> window) { return Service<State>().open.Has(window); }
bool UIManager::GetIsExitsHide(Ref<UIWindowBase> window) { return Service<State>().hidden.Has(window); }
int UIManager::GetNormalUICount() { return Stacks().Count(UIType::Normal); }

UIWindowBase& UIManager::GetUIWindowByEventKey(std::string_view eventKey) {
    // The name is what stands before the last '@', so "Shop@2" is looked for among the windows
    // called "Shop". A key without '@' is taken as the name whole.
    const std::string_view name = eventKey.substr(0, eventKey.rfind('@'));
    for (const Ref<UIWindowBase>& window : Service<State>().open.Of(name))
        if (window->UIEventKey() == eventKey) return *window;
    throw std::runtime_error(
        Str("UIManager: GetUIWindowByEventKey error dont find UI name: ->", eventKey, "<-  ", name));
}

UIBase& UIManager::GetUIBaseByEventKey(std::string_view eventKey) {
    eventKey = eventKey.substr(0, eventKey.find('.')); // recorded input goes on with the control
    for (const Ref<UIWindowBase>& window : Service<State>().open.All())
        if (UIBase* found = FindByKey(*window, eventKey)) return *found;
    throw std::runtime_error(Str("UIManager: nothing open has the event key ", eventKey));
}

// Destroying

void UIManager::DestroyUI(Ref<UIWindowBase> window) {
    Log::Info("UIManager DestroyUI ", window->Node().Name());
    State& state = Service<State>();
    // A window that is still leaving is in neither table. Its entry among the leaving ones turns
    // null once it is destroyed, and is then skipped or erased.
    if (!state.hidden.Remove(window)) state.open.Remove(window);
    Destroy(*window);
}

void UIManager::DestroyAllActiveUI() {
    // The table is swapped for an empty one first, so the windows count as closed while they are
    // destroyed, and any opened meanwhile go into the new table and survive.
    for (const Ref<UIWindowBase>& window : std::exchange(Service<State>().open, {}).All())
        if (window) Destroy(*window);
}

void UIManager::DestroyAllHideUI() {
    for (const Ref<UIWindowBase>& window : std::exchange(Service<State>().hidden, {}).All())
        if (window) Destroy(*window);
}

// The open ones go first: a window that opens and closes during that pass without an animation
// lands among the hidden and is caught by the second. Neither pass looks at leaving windows.
void UIManager::DestroyAllUI() {
    DestroyAllActiveUI();
    DestroyAllHideUI();
}

// Cameras and input

Camera& UIManager::GetCamera(std::string_view cameraKey) { return *Layers().GetUICameraDataByKey(cameraKey).m_camera; }

std::vector<std::string> UIManager::GetCameraNames() {
    std::vector<std::string> names;
    for (const UICameraData& data : Layers().Cameras()) names.push_back(data.m_key);
    return names;
}

// The window's own cameraKey is not changed, which is how ResetUICamera finds the way back.
void UIManager::ChangeUICamera(UIWindowBase& window, std::string_view cameraKey) {
    Layers().SetLayer(window, cameraKey);
}
void UIManager::ResetUICamera(UIWindowBase& window) { Layers().SetLayer(window, {}); }
void UIManager::SetEventSystemEnable(bool enable) { Pointers::SetEnabled(enable); }
