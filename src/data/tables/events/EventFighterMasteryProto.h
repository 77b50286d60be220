#pragma once
#include "core/time/DateTime.h"
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// An event that rewards the total of all mastery levels.
struct EventFighterMasteryProto {
    int32_t eventFighterMasteryIndex = 0;
    int32_t unused = 0;
    std::string startDateTimeText;
    int64_t startDateTime = 0; // ms since 1970
    std::string endDateTimeText;
    int64_t endDateTime = 0; // ms since 1970
    std::string eventName;
    std::string eventDesc;
    std::string eventBG;
    int32_t helpIndex = 0;
    int32_t eventFighterMasteryPhaseGroup = 0;

    int32_t index() const { return eventFighterMasteryIndex; }

    bool UseData() const { return unused == 0; }

    std::string Name() const;
    std::string Desc() const;
    DateTime OpenTime() const;
    DateTime CloseTime() const;
    bool IsOpen() const;

    FIELDS(EventFighterMasteryProto, (2, eventFighterMasteryIndex), (3, unused), (4, startDateTimeText),
           (5, startDateTime), (6, endDateTimeText), (7, endDateTime), (8, eventName), (9, eventDesc), (10, eventBG),
           (11, helpIndex), (12, eventFighterMasteryPhaseGroup))
};
} // namespace TAV::Table::Protocol
