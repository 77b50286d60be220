#pragma once
#include "app/ui/Then.h"

#include <memory>
#include <string_view>

class CanvasUnit_CommonReward;

namespace GameData {
class Goods;
}

// How achievements and the phases of mastery events present their rewards.
struct AchievementRewards {
    // Fills the cell, and lets a tap on it describe the reward.
    static void Show(CanvasUnit_CommonReward& cell, const GameData::Goods* reward);

    // Makes the callback that celebrates a claimed reward and marks the mail, if the player is still in the scene of
    // the claim. For a reward that the tables don't know there is no popup.
    static Then<> Announce(std::shared_ptr<const GameData::Goods> reward, std::string_view titleTag);
};
