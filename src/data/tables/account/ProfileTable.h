#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/account/ProfileProto.h"

namespace TableData {
// Holds the fighters' profiles, by the fighter's index.
struct ProfileTable : BaseTableList<ProfileTable, ProfileProto> {};
} // namespace TableData
