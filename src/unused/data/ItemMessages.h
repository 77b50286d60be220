#pragma once

// Nothing uses these messages yet. Those in use are in data/messages/ItemMessages.h.

// How often memories were traded.
struct memoryTrade {
    int32_t memoryCategoryIndex = 0, tradeCount = 0;
    FIELDS(memoryTrade, memoryCategoryIndex, tradeCount)
};
