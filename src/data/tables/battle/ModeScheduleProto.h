#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// The hours of the day in which a mode is open.
struct ModeScheduleProto {
    int32_t modeScheduleIndex = 0;
    int32_t unused = 0;
    int32_t modeScheduleGroup = 0;
    int32_t modeIndex = 0;
    int32_t startHour = 0;
    int32_t startMinute = 0;
    int32_t endHour = 0;
    int32_t endMinute = 0;

    int32_t index() const { return modeScheduleIndex; }

    FIELDS(ModeScheduleProto, (2, modeScheduleIndex), (3, unused), (4, modeScheduleGroup), (5, modeIndex),
           (6, startHour), (7, startMinute), (8, endHour), (9, endMinute))
};
} // namespace TAV::Table::Protocol
