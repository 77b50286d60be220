#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/events/EventPageProto.h"

namespace TableData {
// Lists the tabs of the event page. These look-ups leave out the unused rows.
struct EventPageTable : BaseTableList<EventPageTable, EventPageProto> {
    static std::vector<const Row*> GetEventPageList()
    {
        return FindAll([](const Row& row) { return row.unused == 0; });
    }

    static const Row* GetEventAttendance(EventPageType eventType, int32_t eventIndex)
    {
        return Find([&](const Row& row) {
            return row.unused == 0 && row.eventType == eventType && row.eventIndex == eventIndex;
        });
    }

    // Nothing calls this yet.
    static const Row* GetEventPage(int32_t index)
    {
        return Find([&](const Row& row) { return row.unused == 0 && row.index() == index; });
    }
};
} // namespace TableData
