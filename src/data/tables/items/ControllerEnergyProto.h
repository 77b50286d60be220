#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// The energy that a number of controllers brings.
struct ControllerEnergyProto {
    int32_t controllerEnergyIndex = 0;
    int32_t unused = 0;
    int32_t controllerCountCondition = 0;
    int32_t applyMaxEnergy = 0;

    int32_t index() const { return controllerEnergyIndex; }

    bool Used() const { return unused == 0; }

    FIELDS(ControllerEnergyProto, (2, controllerEnergyIndex), (3, unused), (4, controllerCountCondition),
           (5, applyMaxEnergy))
};
} // namespace TAV::Table::Protocol
