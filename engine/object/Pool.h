#pragma once
#include <cstddef>

/// Memory for the many small objects of a scene. They lie close together, which makes walking them quick, and come from
/// the system in large pieces, which makes building thousands at once quick. Main thread only.
class Pool {
public:
    static void* Take(size_t size);
    static void GiveBack(void* memory, size_t size);
};

/// Lets a class and all that derive from it live in the pool.
#define POOLED \
    static void* operator new(size_t size) { return Pool::Take(size); } \
    static void operator delete(void* memory, size_t size) { Pool::GiveBack(memory, size); }
