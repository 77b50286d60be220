#pragma once
#include "core/math/Fixed64.h"
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// The value of a mastery stat at one level.
struct MasteryStatInfoGroupProto {
    int32_t masteryStatInfoIndex = 0;
    int32_t unused = 0;
    int32_t masteryStatInfoGroupIndex = 0;
    int32_t statInfoLevel = 0;
    std::string statInfoCount; // a decimal number

    int32_t index() const { return masteryStatInfoIndex; }

    // Returns 0 when `statInfoCount` is not a number.
    Fixed64 StatValue() const;

    FIELDS(MasteryStatInfoGroupProto, (2, masteryStatInfoIndex), (3, unused), (4, masteryStatInfoGroupIndex),
           (5, statInfoLevel), (6, statInfoCount))
};
} // namespace TAV::Table::Protocol
