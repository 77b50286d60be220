#include "bench/Allocations.h"

#include <cstdlib>
#include <new>

static thread_local int64_t s_allocations = 0;

int64_t AllocationCount()
{
    return s_allocations;
}

[[gnu::noinline]] void* operator new(size_t size)
{
    ++s_allocations;
    if (void* memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}

[[gnu::noinline]] void operator delete(void* memory) noexcept
{
    std::free(memory);
}

[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept
{
    std::free(memory);
}
