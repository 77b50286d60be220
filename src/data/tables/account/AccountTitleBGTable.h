#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/account/AccountTitleBGProto.h"

namespace TableData {
// Lists the backgrounds for titles.
struct AccountTitleBGTable : BaseTableList<AccountTitleBGTable, AccountTitleBGProto> {};
} // namespace TableData
