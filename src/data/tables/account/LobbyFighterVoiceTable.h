#pragma once
#include "data/tables/account/DefaultRows.h"
#include "data/tables/account/LobbyFighterVoiceProto.h"

namespace TableData {
// Lists the voices of the lobby's fighter.
struct LobbyFighterVoiceTable : LobbyTable<LobbyFighterVoiceTable, LobbyFighterVoiceProto> {};
} // namespace TableData
