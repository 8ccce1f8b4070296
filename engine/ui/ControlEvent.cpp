/*
 * Keeps the actions that templates call by name in one map, and runs a control's template
 * listeners through it.
 */
#include "engine/ui/ControlEvent.h"

namespace {
std::unordered_map<std::string, TemplateActions::Action>& Actions() {
    // Built at first use, so other files can add actions while their statics are initialised, in
    // whatever order.
    static std::unordered_map<std::string, TemplateActions::Action> actions;
    return actions;
}
}

bool TemplateActions::Add(std::string name, Action action) {
    // False means that the name was taken and its action has been replaced.
    return Actions().insert_or_assign(std::move(name), std::move(action)).second;
}

void TemplateActions::Run(std::string_view name, Scenode& sender, const Value& argument) {
    const auto found = Actions().find(std::string(name));
    if (found == Actions().end())
        throw std::runtime_error(Str(sender.Name(), " asks for \"", name, "\", which is no action"));
    found->second(sender, argument);
}

void TemplateListeners::operator()(Scenode& sender) const {
    const Ref<Scenode> still = sender;
    // Stops once an action has destroyed the sender.
    for (const auto& [name, argument] : m_actions)
        if (still) TemplateActions::Run(name, sender, argument);
}
