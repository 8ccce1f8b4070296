#pragma once
#include "engine/object/Log.h"
#include <exception>

/// The barrier between the engine and all code that it calls: whatever the call throws is logged with its full text,
/// and the engine goes on. Answers whether the call succeeded.
template<class Call> bool Guard(std::string_view what, Call&& call) noexcept {
    try {
        call();
        return true;
    } catch (const std::exception& failure) {
        Log::Write(LogLevel::Exception, what, ": ", failure.what());
    } catch (...) {
        Log::Write(LogLevel::Exception, what, ": unknown failure");
    }
    return false;
}
