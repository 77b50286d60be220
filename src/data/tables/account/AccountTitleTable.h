#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/account/AccountTitleProto.h"

namespace TableData {
// Lists the titles that a player can wear.
struct AccountTitleTable : BaseTableList<AccountTitleTable, AccountTitleProto> {};
} // namespace TableData
