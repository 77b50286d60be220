#include "bench/Allocations.h"

#include <cstdlib>
#include <new>

static thread_local int64_t s_allocations = 0;

int64_t AllocationCount()
{
    return s_allocations;
}

// None of these is inlined, or the compiler takes their malloc and free for a mismatch with new and delete.
[[gnu::noinline]] void* operator new(std::size_t size, const std::nothrow_t&) noexcept
{
    ++s_allocations;
    return std::malloc(size ? size : 1);
}

[[gnu::noinline]] void* operator new(std::size_t size)
{
    if (void* memory = operator new(size, std::nothrow))
        return memory;
    throw std::bad_alloc();
}

[[gnu::noinline]] void operator delete(void* memory) noexcept
{
    std::free(memory);
}

[[gnu::noinline]] void operator delete(void* memory, std::size_t) noexcept
{
    std::free(memory);
}
