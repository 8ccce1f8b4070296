#include "client/ui/ExpectedControls.h"

namespace {
std::multimap<std::string, std::string (*)(Scenode&), std::less<>>& Checks() {
    static std::multimap<std::string, std::string (*)(Scenode&), std::less<>> checks;
    return checks;
}
}

bool ExpectedControls::Add(std::string_view name, Check check) { return Checks().emplace(name, check), true; }

std::set<std::string> ExpectedControls::Names() {
    std::set<std::string> names;
    for (const auto& [name, check] : Checks()) names.insert(name);
    return names;
}

std::string ExpectedControls::MissingIn(Scenode& copy) {
    std::string missing;
    const auto [first, last] = Checks().equal_range(copy.Name());
    for (auto check = first; check != last; ++check)
        if (const std::string some = check->second(copy); !some.empty())
            missing += (missing.empty() ? "" : "; ") + some;
    return missing;
}
