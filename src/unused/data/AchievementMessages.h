#pragma once

// Nothing uses these messages yet. Those in use are in data/messages/AchievementMessages.h.

namespace TAV::Vyr::Api::Protocol {
// What the player has done so far.
struct AccumulateCount {
    int32_t AccumulateStageClear = 0, AccumulateBattleCard = 0, AccumulateCorvaneWin = 0, AccumulateLimitBreak = 0;
    FIELDS(AccumulateCount, (1, AccumulateStageClear), (2, AccumulateBattleCard), (3, AccumulateCorvaneWin),
           (4, AccumulateLimitBreak))
};

// How much of the game the player has seen.
struct AchieveRate {
    int32_t StageClearCount = 0, StageMissionCount = 0, CharacterCount = 0, BattleCardCount = 0, TotalGrowPoint = 0;
    FIELDS(AchieveRate, (1, StageClearCount), (2, StageMissionCount), (3, CharacterCount), (4, BattleCardCount),
           TotalGrowPoint)
};
} // namespace TAV::Vyr::Api::Protocol
