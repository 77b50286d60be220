#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"

#include <memory>

class AchievementData;

// An achievement in the lobby.
class UIUnit_AchievementLobbySlot : public UIBase {
public:
    // A tap calls `clicked` with the achievement's index.
    void SetData(std::shared_ptr<AchievementData> data, Then<int32_t> clicked, bool isPinGroup);

    FIELDS_OF(UIUnit_AchievementLobbySlot, UIBase)
};
