#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// One level of a type of jewel: what it adds to its socket, and what the upgrade to it costs.
struct JewelLevelProto {
    int32_t jewelLevelIndex = 0;
    int32_t unused = 0;
    JewelType jewelType{};
    int32_t level = 0;
    std::string jewelThumbnail;
    int32_t lvUpCurrencyIndex = 0;
    int32_t lvUpCurrencyValue = 0; // the price of the upgrade to this level
    int32_t lvUpSuccessRate = 0;   // 10000 = 100%
    int32_t addStatValue = 0;
    int32_t addBaseStatRate = 0; // 10000 = +100%

    int32_t index() const { return jewelLevelIndex; }

    bool Used() const { return unused == 0; }

    // Returns the share of the socket's base stat that the jewel adds.
    float AddBaseStatRate() const { return addBaseStatRate / 10000.0f; }

    // Returns the chance of success, from 0 to 1. Nothing calls this yet.
    float LevelUpSuccessRate() const { return lvUpSuccessRate / 10000.0f; }

    FIELDS(JewelLevelProto, (2, jewelLevelIndex), (3, unused), (4, jewelType), (5, level), (6, jewelThumbnail),
           (7, lvUpCurrencyIndex), (8, lvUpCurrencyValue), (10, lvUpSuccessRate), (11, addStatValue),
           (12, addBaseStatRate))
};
} // namespace TAV::Table::Protocol
