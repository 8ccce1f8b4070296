#pragma once
#include <cstdint>
#include <string_view>

/// The machine's memory as Linux sums it up, in bytes.
struct MemoryInfo {
    int64_t memtotal = 0, memfree = 0, memused = 0, memavailable = 0, active = 0, inactive = 0, cached = 0,
            swapcached = 0, swaptotal = 0, swapfree = 0;

    /// Reads /proc/meminfo; false where there is none.
    bool GetMemoryInfo();
    void Parse(std::string_view summary);
    /// In MB, or -1 where the platform sets none.
    static int GetMemoryLimit(std::string_view platform, int64_t memtotal);
};

/// In MB.
struct MemoryFigures {
    float freeMemory = 0, usedMemory = 0, allMemory = 0;
    // What the game itself took from the system, and how much of it is in use. Not looked at in a release.
    double totalReservedMemory = 0, totalAllocatedMemory = 0;
};

/// Watches the device's memory and gives back what the game doesn't need.
class MemoryManager {
public:
    static void Init();

    /// Whether the game has reached the platform's limit.
    static bool NeedReleaseMemory();
    /// Asks all services to give back what they can: hidden windows, parked objects, texts, caches.
    static void FreeMemory();
    /// Only what was read from tables, configs and records.
    static void FreeHeapMemory();

    /// Looked at every half second.
    static const MemoryFigures& Figures();
    static void SetAutoMemoryClean(bool automatic);
};
