#pragma once
#include "data/tables/account/DefaultRows.h"
#include "data/tables/account/LobbyFighterBGProto.h"

namespace TableData {
// Lists the backgrounds of the lobby.
struct LobbyFighterBGTable : LobbyTable<LobbyFighterBGTable, LobbyFighterBGProto> {};
} // namespace TableData
