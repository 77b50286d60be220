#pragma once

// How often memories were traded.
struct memoryTrade {
    int32_t memoryCategoryIndex = 0, tradeCount = 0;
    FIELDS(memoryTrade, memoryCategoryIndex, tradeCount)
};
