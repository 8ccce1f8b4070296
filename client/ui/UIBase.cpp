/*
 * Sets up a window or an item, finds its objects by name and keeps the listeners that it has to
 * end. Init fixes the name and builds the table that lookups by name use; InitParts walks the same
 * objects and sets up the parts on them, level by level. Gesture listeners are kept under a key
 * made of UIEventKey, control name and parm, so Init must come before they are added. Dispose
 * first ends listeners, tweens, items and models, then calls the hook, and disposes of the parts
 * last.
 */
#include "client/ui/UIBase.h"
#include "client/input/InputAcceptors.h"
#include "client/input/InputUIEventProxy.h"
#include "engine/object/Guard.h"
#include "engine/ui/Button.h"

COMPONENT(UIBase)

/// A window or item may be destroyed without `Dispose`, together with its parent. Then too its listeners must end,
/// because another window may get the same name, and so must the models that it has placed elsewhere.
UIBase::~UIBase() {
    // Named with its class because a virtual call in a destructor no longer reaches overrides.
    UIBase::RemoveAllListener();
    Guard("CleanModelShowCameraList", [&] { CleanModelShowCameraList(); });
}

void UIBase::Init(std::string_view parentEventKey, int id) {
    // An item on the object "card" with the parent key "BagWindow@0" gets the name
    // "BagWindow@0_card"; with id 2 its own key is "BagWindow@0_card@2", which its parts get in
    // turn.
    m_UIName = parentEventKey.empty() ? Node().Name() : Str(parentEventKey, '_', Node().Name());
    m_UIID = id;
    Table(); // now, before lists add rows, and only once: a parked item that comes again may have some
    OnInit();
}

void UIBase::Dispose() {
    ClearGuideModel();
    RemoveAllListener();
    CleanAnim();
    CleanItem();
    CleanModelShowCameraList();
    // Guarded, so that a hook that throws does not keep the parts below from being disposed of.
    // Listeners and items are gone by the time it runs.
    Guard(Str("UIBase Dispose Exception -> UIEventKey: ", UIEventKey(), " Exception"), [&] { OnUIDestroy(); });
    for (const Ref<UILifeCycleInterface>& part : std::exchange(m_lifeComponent, {}))
        Guard(Str("UIBase DisposeLifeComponent Exception -> UIEventKey: ", UIEventKey(), " Exception"),
              [&] { part->Dispose(); });
}

std::vector<Ref<Scenode>> UIBase::Objects() const {
    if (!m_objectList.empty()) return m_objectList;
    std::vector<Ref<Scenode>> objects;
    const auto add = [&](const Scenode& node) {
        for (const auto& child : node.Children()) objects.push_back(*child);
    };
    add(Node());
    // The list grows while it is walked, so children are found level by level. An item's own
    // object is added, but not what stands below it. The reference is copied because adding may
    // move the elements.
    for (size_t i = 0; i < objects.size(); ++i)
        if (const Ref<Scenode> node = objects[i]; !node->Get<UIBase>()) add(*node);
    return objects;
}

void UIBase::CreateObjectTable() const {
    m_objects.emplace();
    int index = -1;
    // The first object of a name wins. A second one is logged only when the template lists the
    // objects itself; among children that were merely found, names may repeat. The index counts
    // empty entries too, so that the warning gives the place in the list.
    for (const Ref<Scenode>& object : Objects()) {
        ++index;
        if (!object)
            Log::Warning(Node().Name(), " m_objectList[", index, "] is Null !");
        else if (!m_objects->emplace(object->Name(), object).second && !m_objectList.empty())
            Log::Error("CreateObjectTable ContainsKey ->", object->Name(), "<-");
    }
}

const UIBase::ObjectTable& UIBase::Table() const {
    if (!m_objects) CreateObjectTable();
    return *m_objects;
}

Scenode& UIBase::GetScenode(std::string_view name) const {
    const ObjectTable& table = Table();
    const auto found = table.find(name);
    if (found == table.end())
        throw std::runtime_error(Str("UIWindowBase GetScenode error: ", UIName(), " dont find ->", name, "<-"));
    // Empty entries never enter the table, so an empty reference here means that the object was
    // destroyed after the table was built.
    if (!found->second)
        throw std::runtime_error(Str("UIWindowBase GetScenode error: ", UIName(), " m_objects[", name, "] is null !!"));
    return *found->second;
}

bool UIBase::HaveObject(std::string_view name) const {
    const ObjectTable& table = Table();
    const auto found = table.find(name);
    return found != table.end() && found->second;
}

void UIBase::AddEventListener(const EventKey& event, EventHandle handle) {
    // Registers a copy, since the handle itself moves into the list from which RemoveAllListener
    // later ends it.
    GlobalEvent::AddEvent(event, handle);
    m_EventListeners.push_back({event, std::move(handle)});
}

void UIBase::AddOnClickListener(std::string_view buttonName, InputEventHandle<InputUIOnClickEvent> callback,
                                const std::string& parm) {
    AddOnClickListener(Get<Button>(buttonName), std::string(buttonName), std::move(callback), parm);
}

void UIBase::AddOnClickListener(Button& button, const std::string& compName,
                                InputEventHandle<InputUIOnClickEvent> callback, const std::string& parm) {
    AddInputListener(InputUIEventProxy::GetOnClickListener(button, UIEventKey(), compName, parm, std::move(callback)));
}

void UIBase::AddInputListener(InputEventRegisterInfo listener) {
    // The key must be free before the new listener starts, because removal finds listeners by key
    // alone.
    RemoveInputListener(listener.eventKey); // each would hear what the control reports to the other
    listener.AddListener();
    m_inputListeners.push_back(std::make_shared<InputEventRegisterInfo>(std::move(listener)));
}

void UIBase::AddLongPressListener(const std::string& compName, InputEventHandle<InputUILongPressEvent> callback,
                                  const std::string& parm) {
    AddInputListener(InputUIEventProxy::GetLongPressListener(Get<LongPressAcceptor>(compName), UIEventKey(), compName,
                                                             parm, std::move(callback)));
}

void UIBase::AddBeginDragListener(const std::string& compName, InputEventHandle<InputUIOnBeginDragEvent> callback,
                                  const std::string& parm) {
    AddInputListener(InputUIEventProxy::GetOnBeginDragListener(Get<DragAcceptor>(compName), UIEventKey(), compName,
                                                               parm, std::move(callback)));
}

void UIBase::AddOnDragListener(const std::string& compName, InputEventHandle<InputUIOnDragEvent> callback,
                               const std::string& parm) {
    AddInputListener(InputUIEventProxy::GetOnDragListener(Get<DragAcceptor>(compName), UIEventKey(), compName, parm,
                                                          std::move(callback)));
}

void UIBase::AddEndDragListener(const std::string& compName, InputEventHandle<InputUIOnEndDragEvent> callback,
                                const std::string& parm) {
    AddInputListener(InputUIEventProxy::GetOnEndDragListener(Get<DragAcceptor>(compName), UIEventKey(), compName, parm,
                                                             std::move(callback)));
}

void UIBase::RemoveOnClickListener(const std::string& compName, const std::string& parm) {
    // Built from the same three values as at registration: a listener that was added with a parm
    // is found only with that parm.
    const std::string key = InputUIOnClickEvent::KeyOf(UIEventKey(), compName, parm);
    if (!RemoveInputListener(key))
        throw std::runtime_error("GetClickRegisterInfo Exception not find RegisterInfo by " + key);
}

void UIBase::RemoveLongPressListener(const std::string& compName, const std::string& parm) {
    const std::string key = InputUILongPressEvent::KeyOf(UIEventKey(), compName, parm);
    if (!RemoveInputListener(key))
        throw std::runtime_error("GetLongPressRegisterInfo Exception not find RegisterInfo by " + key);
}

bool UIBase::RemoveInputListener(const std::string& eventKey) {
    const auto found =
        std::ranges::find(m_inputListeners, eventKey, [](const auto& listener) { return listener->eventKey; });
    if (found == m_inputListeners.end()) return false;
    // This copy keeps the listener alive once it is erased, and the list no longer holds it when
    // RemoveListener runs.
    const std::shared_ptr<InputEventRegisterInfo> listener = *found;
    m_inputListeners.erase(found);
    listener->RemoveListener();
    return true;
}

void UIBase::RemoveAllListener() {
    // Both lists are emptied before their listeners are removed, so the destructor finds nothing
    // left to do after Dispose.
    for (const EventHandRegisterInfo& listener : std::exchange(m_EventListeners, {})) listener.RemoveListener();
    for (const auto& listener : std::exchange(m_inputListeners, {})) listener->RemoveListener();
}

void UIBase::AddLifeCycleComponent(UILifeCycleInterface& component) {
    // The id is the place in the list: the first component gets 0, the third 2. One whose Init
    // throws is not added, and so is not disposed of here.
    component.Init(UIEventKey(), static_cast<int>(m_lifeComponent.size()));
    m_lifeComponent.push_back(component);
}

void UIBase::InitParts(std::vector<Ref<UILifeCycleInterface>>& known) {
    int index = -1;
    for (const Ref<Scenode>& object : Objects()) {
        ++index;
        if (!object) {
            Log::Warning("InitWindow objectList[", index, "] is null !: ", UIEventKey());
            continue;
        }
        const Ref<UILifeCycleInterface> part = object->Get<UILifeCycleInterface>();
        if (!part) continue;
        // The list is shared through the whole recursion, so a part that is reached twice, such as
        // by two object lists, is set up only by the first that reaches it.
        if (std::ranges::find(known, part) != known.end()) {
            Log::Error("InitWindow 重复的引用 ", UIEventKey(), " ", object->Name());
            continue;
        }
        known.push_back(part);
        // Before the step into the item: Init gives it the name from which the keys of its own
        // parts are made.
        AddLifeCycleComponent(*part);
        if (const Ref<UIBase> item = object->Get<UIBase>()) item->InitParts(known);
    }
}
