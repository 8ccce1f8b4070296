/*
 * Cuts small blocks from 2 MiB pieces and keeps those given back in a free list for each size.
 * Take tries the free list first, then the rest of the newest piece. GiveBack needs the size that
 * Take was given, because it alone selects the list.
 */
#include "engine/object/Pool.h"
#include <cstdlib>
#include <new>
#ifdef __linux__
#include <sys/mman.h>
#endif

namespace {
#ifdef __SANITIZE_ADDRESS__
constexpr bool IsWatched = true; // the sanitizer keeps an eye on every object by itself
#else
constexpr bool IsWatched = false;
#endif
constexpr size_t Grain = 16, Largest = 1024, Piece = size_t(2) << 20;

struct Free {
    // The link lies inside the freed block itself, so a grain must have room for a pointer.
    Free* next;
};
Free* s_free[Largest / Grain + 1]; // by size
std::byte* s_rest = nullptr;       // of the newest piece
size_t s_restSize = 0;

void TakePiece() {
    s_rest = static_cast<std::byte*>(std::aligned_alloc(Piece, Piece));
    if (!s_rest) throw std::bad_alloc();
    s_restSize = Piece;
#ifdef MADV_HUGEPAGE
    madvise(s_rest, Piece, MADV_HUGEPAGE); // one page, so one fault instead of hundreds
#endif
}
}

void* Pool::Take(size_t size) {
    if (IsWatched || size > Largest) return ::operator new(size);
    // Rounds up: 40 bytes take 3 grains, which is 48 bytes.
    const size_t grains = (size + Grain - 1) / Grain;
    if (Free* free = s_free[grains]) {
        s_free[grains] = free->next;
        return free;
    }
    if (s_restSize < grains * Grain) TakePiece();
    void* memory = s_rest;
    s_rest += grains * Grain;
    s_restSize -= grains * Grain;
    return memory;
}

void Pool::GiveBack(void* memory, size_t size) {
    if (!memory) return;
    // Must be the same test as in Take, so that each block returns to where it came from.
    if (IsWatched || size > Largest) return ::operator delete(memory);
    const size_t grains = (size + Grain - 1) / Grain;
    s_free[grains] = new (memory) Free{s_free[grains]};
}
