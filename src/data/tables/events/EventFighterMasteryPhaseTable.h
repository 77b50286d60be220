#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/events/EventFighterMasteryPhaseProto.h"

namespace TableData {
// Lists the steps of the mastery events.
struct EventFighterMasteryPhaseTable : BaseTableList<EventFighterMasteryPhaseTable, EventFighterMasteryPhaseProto> {
    static std::vector<const Row*> GetGroupData(int32_t phaseGroup)
    {
        return FindAll([&](const Row& row) { return row.eventFighterMasteryPhaseGroup == phaseGroup; });
    }
};
} // namespace TableData
