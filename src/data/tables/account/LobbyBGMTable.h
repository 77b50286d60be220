#pragma once
#include "data/tables/account/DefaultRows.h"
#include "data/tables/account/LobbyBGMProto.h"

namespace TableData {
// Lists the music that a player can choose for the lobby.
struct LobbyBGMTable : LobbyTable<LobbyBGMTable, LobbyBGMProto> {};
} // namespace TableData
