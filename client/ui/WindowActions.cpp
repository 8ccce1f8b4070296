#include "client/ui/UIManager.h"
#include "engine/ui/ControlEvent.h"

// What the controls of any template can do with windows, without code of their own.

namespace {
UIWindowBase& WindowAround(Scenode& sender) {
    for (Ref<Scenode> node = sender; node; node = node->Parent())
        if (const Ref<UIWindowBase> window = node->Get<UIWindowBase>()) return *window;
    throw std::runtime_error(Str(sender.Name(), " stands in no window"));
}

const bool s_added = [] {
    TemplateActions::Add("open_window",
                         [](Scenode&, const Value& name) { UIManager::OpenGameUI(ReadAs<std::string>(name)); });
    TemplateActions::Add("close_window", [](Scenode& sender, const Value&) {
        const Ref<UIWindowBase> window = WindowAround(sender);
        if (UIManager::GetIsExits(window)) UIManager::CloseUIWindow(window); // a second tap comes while it leaves
    });
    return true;
}();
}
