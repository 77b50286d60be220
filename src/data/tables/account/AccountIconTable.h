#pragma once
#include "data/tables/account/AccountIconProto.h"
#include "data/tables/account/DefaultRows.h"

namespace TableData {
// Lists the pictures for the player's profile.
struct AccountIconTable : ProfilePictureTable<AccountIconTable, AccountIconProto> {};
} // namespace TableData
