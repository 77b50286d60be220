#include "data/tables/fighters/CharacterEventTable.h"

namespace TableData {
const CharacterEventProto* CharacterEventTable::FindByGroupIndex(int32_t groupIndex, CharacterEventType type)
{
    const Row* own = Find(
        [&](const Row& row) { return row.characterEventGroupIndex == groupIndex && row.characterEventType == type; });
    if (own)
        return own;
    const Row* first = Find([&](const Row& row) { return row.characterEventGroupIndex == groupIndex; });
    if (!first)
        return nullptr;
    return Find([&](const Row& row) {
        return row.characterEventSetIndex == first->characterEventSetIndex && row.characterEventType == type;
    });
}
} // namespace TableData
