#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// A tab of the event page. Nothing reads sortOrder.
struct EventPageProto {
    int32_t eventPageIndex = 0;
    int32_t unused = 0; // not 0 = never listed
    int32_t sortOrder = 0;
    int32_t eventTapDisplayType = 0; // 0 = without the time that is left
    std::string eventTapName;
    EventPageType eventType{};
    int32_t eventIndex = 0; // in the table of its type

    int32_t index() const { return eventPageIndex; }

    bool HideRemainTime() const { return eventTapDisplayType == 0; }

    std::string TabName() const;

    FIELDS(EventPageProto, (2, eventPageIndex), (3, unused), (4, sortOrder), (5, eventTapDisplayType),
           (6, eventTapName), (7, eventType), (8, eventIndex))
};
} // namespace TAV::Table::Protocol
