#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// A passive stat that a fighter's mastery unlocks.
struct MasteryPassiveGroupProto {
    int32_t masteryPassiveIndex = 0;
    int32_t unused = 0;
    int32_t masteryPassiveGroupIndex = 0;
    FighterMasteryPassiveType passiveType{};
    int32_t passiveValue = 0;
    std::string thumbnail;
    std::string statNameString;
    int32_t unlockLevel = 0; // the total level of the fighter's mastery
    int32_t calculationType = 0;
    std::string nameTag;

    int32_t index() const { return masteryPassiveIndex; }

    FIELDS(MasteryPassiveGroupProto, (2, masteryPassiveIndex), (3, unused), (4, masteryPassiveGroupIndex),
           (5, passiveType), (6, passiveValue), (7, thumbnail), (8, statNameString), (9, unlockLevel),
           (10, calculationType), (11, nameTag))
};
} // namespace TAV::Table::Protocol
