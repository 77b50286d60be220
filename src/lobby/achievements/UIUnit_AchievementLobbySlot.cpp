#include "lobby/achievements/UIUnit_AchievementLobbySlot.h"

#include "core/diagnostics/NotBuilt.h"

REGISTER(UIUnit_AchievementLobbySlot);

void UIUnit_AchievementLobbySlot::SetData(std::shared_ptr<AchievementData>, Then<int32_t>, bool)
{
    return NotBuilt("UIUnit_AchievementLobbySlot::SetData");
}
