#include "app/ui/ShortCutManager.h"

#include "core/diagnostics/NotBuilt.h"
#include "data/model/rewards/ShortCutData.h"

void ShortCutManager::ShortCut(const GameData::ShortCutData&)
{
    return NotBuilt("ShortCutManager::ShortCut");
}

void ShortCutManager::ShortCut(ShortCutType type, int32_t subIndex)
{
    ShortCut(GameData::ShortCutData(type, subIndex));
}
