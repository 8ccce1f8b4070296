#pragma once
#include <exception>
#include <string>

/// What a call throws, in its words; "none" when it comes through.
template<class Call> std::string Failure(Call&& call) {
    try {
        call();
        return "none";
    } catch (const std::exception& failure) {
        return failure.what();
    }
}
