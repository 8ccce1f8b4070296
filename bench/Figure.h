#pragma once
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <string>
#include <vector>

// Each benchmark is a program that prints a line a figure: name, figure, limit, and "ok" or "over" as the last word.

inline int s_figuresOver = 0;

inline void Report(const std::string& name, double figure, double limit, const char* unit) {
    const bool over = !(figure <= limit);
    s_figuresOver += over;
    std::printf("%-44s %10.3f %s   limit %g %s   %s\n", name.c_str(), figure, unit, limit, unit, over ? "over" : "ok");
}

inline constexpr auto Nothing = [] {};

/// The milliseconds that a call takes: the median of several runs. What is done before each of them doesn't count.
template<class Call, class Before = decltype(Nothing)>
double Milliseconds(Call&& call, int runs = 7, const Before& before = Nothing) {
    std::vector<double> times;
    for (int i = 0; i < runs; ++i) {
        before();
        const auto start = std::chrono::steady_clock::now();
        call();
        times.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    std::ranges::nth_element(times, times.begin() + runs / 2);
    return times[runs / 2];
}
