#pragma once
#include "data/tables/account/AccountIconFrameProto.h"
#include "data/tables/account/DefaultRows.h"

namespace TableData {
// Lists the frames for the player's profile.
struct AccountIconFrameTable : ProfilePictureTable<AccountIconFrameTable, AccountIconFrameProto> {};
} // namespace TableData
