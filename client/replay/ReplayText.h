#pragma once
#include "client/input/InputEvents.h"
#include <memory>
#include <vector>

/// A recording as it stands in its two files: all input, and all random numbers, one entry a line.
struct ReplayText {
    std::vector<std::unique_ptr<IInputEventBase>> events;
    std::vector<int32_t> randoms;

    static std::string LineOf(const IInputEventBase& inputEvent);
    /// Throws for a line that can't be read, unless it is the last and was cut off.
    static ReplayText Parse(std::string_view events, std::string_view randoms);
};
