#include "data/tables/system/SoundGroupSettingTable.h"

#include "core/text/StringExts.h"

namespace TableData {
std::vector<const SoundGroupSettingProto*> SoundGroupSettingTable::ListByMaterialType(std::string_view materialType)
{
    return FindAll([&](const Row& row) { return StringExts::EqualsIgnoreCase(row.materialType, materialType); });
}

// --- Nothing calls these yet ---

std::vector<const SoundGroupSettingProto*> SoundGroupSettingTable::FindAllByType(std::string_view groupType,
                                                                                 std::string_view materialType)
{
    const auto isInGroup = [&](const Row& row) {
        return StringExts::EqualsIgnoreCase(row.soundGroupNumString, groupType);
    };
    std::vector<const Row*> rows = FindAll(
        [&](const Row& row) { return isInGroup(row) && StringExts::EqualsIgnoreCase(row.materialType, materialType); });
    if (!rows.empty())
        return rows;
    if (const Row* general = Find([&](const Row& row) { return isInGroup(row) && row.materialType.empty(); }))
        rows.push_back(general);
    return rows;
}
} // namespace TableData
