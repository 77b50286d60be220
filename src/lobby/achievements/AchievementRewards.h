#pragma once
#include "core/ids.h"

#include <string_view>

class CanvasUnit_CommonReward;

namespace GameData {
class Goods;
}

// How achievements and the phases of mastery events present their rewards.
struct AchievementRewards {
    // Fills the cell, and lets a tap on it describe the reward.
    static void Show(CanvasUnit_CommonReward& cell, const GameData::Goods* reward);

    // Celebrates a claimed reward. For one that the tables don't know there is only the jingle. Nothing happens
    // once the player has left the scene of the claim, so that a late answer can't cover a match.
    static void Announce(const GameData::Goods* reward, std::string_view titleTag, SceneType claimedIn);
};
