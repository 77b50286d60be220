#include "data/tables/battle/ResourceMapTable.h"

#include "core/text/StringExts.h"
#include "engine/math/Random.h"

namespace TableData {
const ResourceMapProto* ResourceMapTable::FindDefaultPractice()
{
    const Row* best = nullptr;
    for (const Row& row : Iter())
        if (row.sortOrder != 0 && row.sortOrder < (best ? best->sortOrder : INT32_MAX))
            best = &row;
    return best;
}

// --- Nothing calls these yet ---

const ResourceMapProto* ResourceMapTable::Find(std::string_view mapIndexString)
{
    return Find(
        [&](const Row& row) { return StringExts::EqualsIgnoreCase(row.resourceMapIndexString, mapIndexString); });
}

std::string ResourceMapTable::FindResourceMap(std::string_view mapIndexString)
{
    const Row* row = Find(mapIndexString);
    return row ? row->resourceMapScene : "";
}

std::string ResourceMapTable::FindResourceMap(int32_t mapIndex)
{
    const Row* row = Find(mapIndex);
    return row ? row->resourceMapScene : "";
}

const ResourceMapProto* ResourceMapTable::RandomPickPractice()
{
    const std::vector<const Row*> stages = FindAll([](const Row& row) { return row.sortOrder != 0; });
    return stages.empty() ? nullptr : stages[Random::Show.Range(0, static_cast<int32_t>(stages.size()))];
}
} // namespace TableData
