#pragma once
#include <string_view>

class CanvasUnit_CommonReward;

namespace GameData {
class Goods;
}

// How achievements and the phases of mastery events present their rewards.
struct AchievementRewards {
    // Fills the cell, and lets a tap on it describe the reward.
    static void Show(CanvasUnit_CommonReward& cell, const GameData::Goods* reward);

    // Celebrates a claimed reward. For one that the tables don't know there is only the jingle.
    static void Announce(const GameData::Goods* reward, std::string_view titleTag);
};
