#include "data/tables/system/BgmTable.h"

#include "lobby/profile/LobbyFighterManager.h"

namespace TableData {
std::string BgmTable::GetBGMFileName(BGMFileType type)
{
    const Row* row = Find(static_cast<int32_t>(type));
    if (!row)
        return "";
    return row->UseSelectBGM() ? LobbyFighterManager::LobbyBGM() : row->bgmFileName;
}
} // namespace TableData
