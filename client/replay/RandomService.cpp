#include "client/replay/RandomService.h"
#include "engine/object/Service.h"
#include <deque>
#include <limits>
#include <optional>
#include <random>
#include <stdexcept>

namespace {
struct State {
    std::mt19937 luck{std::random_device()()};
    Signal<int> onRandomCreat;
    std::optional<std::deque<int32_t>> fixed; // what a replay has left
};

/// The next recorded number, or a new one between the two, both included.
int Draw(int64_t first, int64_t last) {
    State& state = Service<State>();
    if (!state.fixed) {
        const auto number =
            static_cast<int>(first < last ? std::uniform_int_distribution<int64_t>(first, last)(state.luck) : first);
        state.onRandomCreat(number);
        return number;
    }
    if (state.fixed->empty()) throw std::runtime_error("RandomService Exception no RandomList!");
    const int number = state.fixed->front();
    state.fixed->pop_front();
    return number;
}
}

int RandomService::Range(int min, int max) { return Draw(min, int64_t{max} - 1); }
int RandomService::GetRandReal(int min, int max) { return Draw(min, max); }
float RandomService::Range01() {
    constexpr int Steps = 10000;
    return static_cast<float>(Draw(0, Steps)) / Steps;
}

Signal<int>& RandomService::OnRandomCreat() { return Service<State>().onRandomCreat; }
void RandomService::SetRandomList(std::vector<int32_t> list) {
    Service<State>().fixed.emplace(list.begin(), list.end());
}
size_t RandomService::GetRandomListCount() {
    const auto& fixed = Service<State>().fixed;
    return fixed ? fixed->size() : 0;
}

void RandomService::FixRandom::SetFixRandomParm(int32_t a, int32_t b, int32_t c) {
    m_randomA = a;
    m_randomB = b;
    m_randomC = c;
}

int32_t RandomService::FixRandom::GetFixRandom() {
    const auto sum = static_cast<int32_t>(static_cast<uint32_t>(m_RandomSeed) * static_cast<uint32_t>(m_randomA) +
                                          static_cast<uint32_t>(m_randomB));
    // Wider from here on: neither the lowest number by -1 nor its absolute value fits.
    const int64_t rest = m_randomC == 0 ? sum : int64_t{sum} % m_randomC;
    constexpr int64_t Highest = std::numeric_limits<int32_t>::max();
    return m_RandomSeed = static_cast<int32_t>(std::min(rest < 0 ? -rest : rest, Highest));
}

int32_t RandomService::FixRandom::Range(int32_t min, int32_t max) {
    if (min >= max) return min;
    return static_cast<int32_t>(min + GetFixRandom() % (int64_t{max} - min));
}
