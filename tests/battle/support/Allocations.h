#pragma once
#include <cstdint>

// How often this thread has called operator new so far.
int64_t AllocationsSoFar();
