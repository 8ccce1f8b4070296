#include "game/battle/results/ExperienceClimb.h"
#include "game/player/AttributeManager.h"
#include <algorithm>

float ExperienceClimb::Step::Fill() const {
    return need > 0 ? std::clamp(static_cast<float>(experience) / static_cast<float>(need), 0.f, 1.f) : 0;
}

std::vector<ExperienceClimb::Step> ExperienceClimb::Steps(int fromLevel, int64_t from, int64_t gain, int toLevel,
                                                          int64_t to) {
    constexpr int Count = 54;
    std::vector<Step> steps;
    int level = fromLevel, need = HumanLevel::GetLevelExp(level);
    double now = static_cast<double>(from);
    for (int i = 0; i < Count; ++i, now += static_cast<double>(gain) / Count) {
        if (need > 0 && now >= need) {
            now -= need;
            need = HumanLevel::GetLevelExp(++level);
        }
        steps.push_back({level, static_cast<int64_t>(now), need});
    }
    steps.push_back({toLevel, to, HumanLevel::GetLevelExp(toLevel)});
    return steps;
}
