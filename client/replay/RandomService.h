#pragma once
#include "engine/object/Signal.h"
#include <cstdint>
#include <vector>

/// Random numbers that can be repeated: they are recorded beside the player's input, and a replay returns the same ones
/// again. All random numbers that change the course of the game must come from here.
class RandomService {
public:
    /// From `min` up to, but without, `max`. A replay's number may lie outside when the game has changed since.
    static int Range(int min, int max);
    static int GetRand(int min, int max) { return Range(min, max); }
    /// The same with `max`.
    static int GetRandReal(int min, int max);
    /// From 0 to 1 in steps of 1/10000.
    static float Range01();

    /// Gets every number that is drawn; those that a replay hands out are not.
    static Signal<int>& OnRandomCreat();
    /// From now on these come, one after the other, and an exception once there are none left.
    static void SetRandomList(std::vector<int32_t> list);
    static size_t GetRandomListCount();

    /// A sequence of its own, the same on every machine for one seed.
    class FixRandom {
    public:
        explicit FixRandom(int32_t seed) : m_RandomSeed(seed) {}
        void SetFixRandomSeed(int32_t seed) { m_RandomSeed = seed; }
        /// Factor, summand and modulus of its steps.
        void SetFixRandomParm(int32_t a, int32_t b, int32_t c);

        /// The next number, never below 0.
        int32_t GetFixRandom();
        /// From `min` up to, but without, `max`; `min` when there is nothing between.
        int32_t Range(int32_t min, int32_t max);

        int32_t m_RandomSeed;

    private:
        int32_t m_randomA = 9301, m_randomB = 49297, m_randomC = 233280;
    };
};
