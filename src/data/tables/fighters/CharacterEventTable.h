#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/CharacterEventProto.h"

namespace TableData {
// Tells what the interface shows at each moment of a fight, for each group of fighters.
struct CharacterEventTable : BaseTableList<CharacterEventTable, CharacterEventProto> {
    static std::vector<const Row*> FindByGroupIndex(int32_t groupIndex)
    {
        return FindAll([&](const Row& row) { return row.characterEventGroupIndex == groupIndex; });
    }

    // A group that lacks the event borrows it from another group of its event set. Returns null when none has it.
    static const Row* FindByGroupIndex(int32_t groupIndex, CharacterEventType type);
};
} // namespace TableData
