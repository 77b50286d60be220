#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/CharacterRevisionProto.h"

namespace TableData {
// Tells which template and growth group a fighter has in each of its revisions.
struct CharacterRevisionTable : BaseTableList<CharacterRevisionTable, CharacterRevisionProto> {
    static constexpr int32_t Latest = INT32_MAX;

    // Returns the fighter's row of that revision, else of the nearest revision below, else of its lowest revision.
    // Returns null for a fighter without rows; the look-ups below then answer 0 or the empty text.
    static const Row* GetData(int32_t characterIndex, int32_t revision);

    static std::string FindTemplateFullPath(int32_t characterIndex, int32_t revision);

    // Nothing calls these yet.

    static int32_t FindGrowthGroupIndex(int32_t characterIndex, int32_t revision);

    // These two split the path of the latest revision, whichever revision is asked for.
    static std::string FindTemplateAssetName(int32_t characterIndex, int32_t revision);
    static std::string FindTemplateBundleName(int32_t characterIndex, int32_t revision);
};
} // namespace TableData
