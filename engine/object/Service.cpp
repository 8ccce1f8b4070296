#include "engine/object/Service.h"
#include <vector>

namespace {
std::vector<std::function<void()>>& Resets() {
    static auto* resets = new std::vector<std::function<void()>>;
    return *resets;
}
}

bool Services::OnReset(std::function<void()> reset) {
    Resets().push_back(std::move(reset));
    return true;
}

void Services::ResetAll() {
    for (size_t i = Resets().size(); i-- > 0;) Resets()[i]();
}
