#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/CharacterProto.h"

namespace TableData {
// Lists the fighters. The index of a row is the id of its fighter everywhere.
struct CharacterTable : BaseTableList<CharacterTable, CharacterProto> {
    static const Row* FindByGroupIndex(int32_t groupIndex)
    {
        return Find([&](const Row& row) { return row.characterGroupIndex == groupIndex; });
    }

    // Both return "-" for an unknown fighter.
    static std::string GetName(int32_t index);
    static std::string GetShortName(int32_t index);

    // Nothing calls these yet.

    // Returns the fighters that the collection book shows.
    static std::vector<const Row*> GetPictureBookCharacterList()
    {
        return FindAll([&](const Row& row) { return row.IsOpenCharacter(); });
    }

    static int32_t CountPictureBookCharacter() { return std::ranges::count_if(Iter(), &Row::IsOpenCharacter); }
};
} // namespace TableData
