#include "client/ui/UIWindowBase.h"
#include "client/ui/UISystemEvent.h"
#include "engine/scene/Template.h"
#include "engine/ui/UIRect.h"

template ComponentClass ComponentClass::Describe<UIWindowBase>();
COMPONENT(UIWindowBase)
COMPONENT(UIWindowLuaHelper)

namespace {
/// The window, what lies behind it and its content are as large as the screen unless the template places them.
void FillScreen(const Ref<Scenode>& node) {
    UIRect* rect = node ? UIRect::Of(*node) : nullptr;
    const UIRect untouched;
    if (rect && rect->SizeDelta() == untouched.SizeDelta() && rect->AnchorMin() == untouched.AnchorMin() &&
        rect->AnchoredPosition() == untouched.AnchoredPosition())
        rect->Fill();
}

/// Makes the object of a template a window of its class.
void MakeWindow(Scenode& node, const Value& settings) {
    for (const Ref<Scenode>& part : {Ref(node), node.Find("bg"), node.Find("root")}) FillScreen(part);
    std::string className = node.Name();
    if (const Value* other = settings.IsMap() ? settings.Find("class") : nullptr) Read(*other, className);
    const ComponentClass* kind = ComponentClass::Find(className);
    if (!kind) settings.Fail(Str("the class of a window, and there is none named \"", className, "\""));
    Component& window = node.AddComponent(*kind);
    if (!dynamic_cast<UIWindowBase*>(&window)) settings.Fail(Str("the class of a window, not ", className));
    if (settings.IsNone()) return;
    for (const auto& [name, value] : settings.Members())
        if (name != "class" && !kind->read(window, name, value))
            value.Fail(Str("a setting of windows (class, camera, type, depth, bg, root), not \"", name, "\""));
}
const bool s_known = TemplateWords::AddSetting("window", MakeWindow);
}

void UIWindowBase::FindParts() {
    const auto part = [&](std::string_view name, int index) -> Ref<Scenode> {
        if (const Ref<Scenode> named = Node().Find(name)) return named;
        return index < Node().ChildCount() ? &Node().Child(index) : nullptr;
    };
    if (!m_bgMask) m_bgMask = part("bg", 0);
    if (!m_uiRoot) m_uiRoot = part("root", 1);
}

void UIWindowBase::InitWindow(int id) {
    Init("", id);
    std::vector<Ref<UILifeCycleInterface>> known;
    InitParts(known);
}

void UIWindowBase::Refresh() {
    UISystemEvent::Dispatch(*this, UIEvent::OnRefresh);
    OnRefresh();
}

void UIWindowBase::AddEventListener(const EventKey& event) {
    if (std::ranges::find(m_EventNames, event) != m_EventNames.end()) return;
    m_EventNames.push_back(event);
    GlobalEvent::AddEvent(event, {*this, &UIWindowBase::Refresh});
}

void UIWindowBase::RemoveAllListener() {
    UIBase::RemoveAllListener();
    for (const EventKey& event : std::exchange(m_EventNames, {}))
        GlobalEvent::RemoveEvent(event, {*this, &UIWindowBase::Refresh});
}
