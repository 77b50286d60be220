#pragma once
#include <cstdint>

// How often this thread has called `new` so far.
int64_t AllocationCount();
