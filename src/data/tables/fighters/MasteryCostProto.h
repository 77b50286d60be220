#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// What the step up from a mastery level costs.
struct MasteryCostProto {
    int32_t masteryCostIndex = 0;
    int32_t unused = 0;
    int32_t masteryCostGroupIndex = 0;
    int32_t statCostLevel = 0;
    MasteryEnchantCostType normalMaterial01Type{};
    int32_t normalMaterial01Index = 0;
    int32_t normalMaterial01Count = 0;
    MasteryEnchantCostType normalMaterial02Type{};
    int32_t normalMaterial02Index = 0;
    int32_t normalMaterial02Count = 0;
    MasteryEnchantCostType normalMaterial03Type{};
    int32_t normalMaterial03Index = 0;
    int32_t normalMaterial03Count = 0;

    int32_t index() const { return masteryCostIndex; }

    FIELDS(MasteryCostProto, (2, masteryCostIndex), (3, unused), (4, masteryCostGroupIndex), (5, statCostLevel),
           (6, normalMaterial01Type), (7, normalMaterial01Index), (8, normalMaterial01Count), (9, normalMaterial02Type),
           (10, normalMaterial02Index), (11, normalMaterial02Count), (12, normalMaterial03Type),
           (13, normalMaterial03Index), (14, normalMaterial03Count))
};
} // namespace TAV::Table::Protocol
