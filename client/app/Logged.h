#pragma once
#include "engine/object/Log.h"
#include <exception>

/// Runs a step whose failure must not keep the next from running: what it throws is logged behind the given words.
template<class Step> void Logged(std::string_view words, Step&& step) noexcept {
    try {
        step();
    } catch (const std::exception& failure) {
        Log::Error(words, failure.what());
    } catch (...) {
        Log::Error(words, "unknown failure");
    }
}
