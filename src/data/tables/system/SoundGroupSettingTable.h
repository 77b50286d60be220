#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/system/SoundGroupSettingProto.h"

namespace TableData {
// Lists the hit sounds. The look-ups ignore the case of groups and materials.
struct SoundGroupSettingTable : BaseTableList<SoundGroupSettingTable, SoundGroupSettingProto> {
    // Returns the sounds that are for all materials.
    static std::vector<const Row*> GetDefaultList()
    {
        return FindAll([](const Row& row) { return row.materialType.empty(); });
    }

    static std::vector<const Row*> ListByMaterialType(std::string_view materialType);

    // Returns a group's sounds for a material. When it has none for that, returns its first sound for all materials, if
    // any. Nothing calls this yet.
    static std::vector<const Row*> FindAllByType(std::string_view groupType, std::string_view materialType);
};
} // namespace TableData
