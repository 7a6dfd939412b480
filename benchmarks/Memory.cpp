/*
 * Replaces the global operator new and delete to count allocations and, from the first call of
 * HeldMegabytes on, to weigh what is taken and given back. Freeing a block older than that call
 * lowers the sum.
 */
#include "Memory.h"

#include <malloc.h>

#include <atomic>
#include <cstdlib>
#include <new>

static std::atomic<int64_t> allocations = 0, held = 0;
static std::atomic<bool> isWeighing = false;

static void Weigh(void* memory, int64_t sign) {
    if (isWeighing.load(std::memory_order_relaxed)) held += sign * static_cast<int64_t>(malloc_usable_size(memory));
}

void* operator new(size_t size) {
    ++allocations;
    void* const memory = std::malloc(size);
    if (!memory) throw std::bad_alloc();
    Weigh(memory, 1);
    return memory;
}
void operator delete(void* memory) noexcept {
    // The size can only be asked while the block still lives, so this precedes free.
    Weigh(memory, -1);
    std::free(memory);
}
void operator delete(void* memory, size_t) noexcept { operator delete(memory); }

int64_t Benchmarks::Allocations() { return allocations; }

double Benchmarks::HeldMegabytes() {
    isWeighing = true;
    return static_cast<double>(held) / 1e6;
}
