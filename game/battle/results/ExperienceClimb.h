#pragma once
#include <cstdint>
#include <vector>

/// How the bar of the player's level fills with what a fight brought, and begins anew where a level is reached.
struct ExperienceClimb {
    struct Step {
        int level = 0;
        int64_t experience = 0; // within the level
        int need = 0;           // of the level; 0 past the last one
        float Fill() const;
    };
    static constexpr float StepSeconds = 1 / 60.f;

    /// The last step is what the server says.
    static std::vector<Step> Steps(int fromLevel, int64_t from, int64_t gain, int toLevel, int64_t to);
};
