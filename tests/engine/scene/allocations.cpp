/*
 * Replaces the global operator new so that a call raises a counter, which a test reads before and
 * after the code it measures. Memory comes from malloc, so both deletes must hand it to free.
 */
#include "tests/engine/scene/allocations.h"

#include <atomic>
#include <cstdlib>
#include <new>

static std::atomic<size_t> allocations = 0;

size_t Allocations() {
    return allocations;
}

void* operator new(size_t size, const std::nothrow_t&) noexcept {
    ++allocations;
    return std::malloc(size);
}

void* operator new(size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept {
    std::free(memory);
}
void operator delete(void* memory, size_t) noexcept {
    std::free(memory);
}
