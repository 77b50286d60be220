#include "data/tables/fighters/CharacterRevisionTable.h"

#include "assets/Utility.h"

namespace TableData {
const CharacterRevisionProto* CharacterRevisionTable::GetData(int32_t characterIndex, int32_t revision)
{
    const Row* nearestBelow = nullptr;
    const Row* lowest = nullptr;
    for (const Row& row : Iter()) {
        if (row.characterIndex != characterIndex)
            continue;
        if (row.revision == revision)
            return &row;
        if (row.revision < revision && (!nearestBelow || row.revision >= nearestBelow->revision))
            nearestBelow = &row;
        if (!lowest || row.revision < lowest->revision)
            lowest = &row;
    }
    return nearestBelow ? nearestBelow : lowest;
}

std::string CharacterRevisionTable::FindTemplateFullPath(int32_t characterIndex, int32_t revision)
{
    const Row* row = GetData(characterIndex, revision);
    return row ? row->characterTemplate : std::string();
}

// --- Nothing calls these yet ---

int32_t CharacterRevisionTable::FindGrowthGroupIndex(int32_t characterIndex, int32_t revision)
{
    const Row* row = GetData(characterIndex, revision);
    return row ? row->characterGrowthGroup : 0;
}

std::string CharacterRevisionTable::FindTemplateAssetName(int32_t characterIndex, int32_t)
{
    return AssetBundles::Utility::GetAssetName(FindTemplateFullPath(characterIndex, Latest));
}

std::string CharacterRevisionTable::FindTemplateBundleName(int32_t characterIndex, int32_t)
{
    return AssetBundles::Utility::GetAssetBundleName(FindTemplateFullPath(characterIndex, Latest));
}
} // namespace TableData
