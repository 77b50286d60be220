#pragma once
#include "data/tables/account/DefaultRows.h"
#include "data/tables/account/LobbyFighterProto.h"

namespace TableData {
// Lists the fighters that can stand in the lobby.
struct LobbyFighterTable : LobbyTable<LobbyFighterTable, LobbyFighterProto> {};
} // namespace TableData
