#pragma once
#include "data/tables/BaseTable.h"

namespace TableData {
// A table of what stands in the player's lobby. The first row that is marked as the default holds until the player
// chooses another.
template <class Table, class Data>
struct LobbyTable : BaseTableList<Table, Data> {
    // Nothing calls this yet.
    static const Data* GetDefaultData()
    {
        return LobbyTable::Find([](const Data& row) { return row.isDefault == 1; });
    }
};

// A table of pictures for the player's profile. Everybody has those that are marked as defaults.
template <class Table, class Data>
struct ProfilePictureTable : BaseTableList<Table, Data> {
    static const Data* GetDefaultIcon()
    {
        return ProfilePictureTable::Find([](const Data& row) { return row.IsDefault(); });
    }

    static std::vector<const Data*> GetDefaultIconList()
    {
        return ProfilePictureTable::FindAll([](const Data& row) { return row.IsDefault(); });
    }
};
} // namespace TableData
