#pragma once
#include "data/tables/Fwd.h"

class AchievementData;
class InGameData;

// Counts what a finished battle adds to an achievement that only the client can judge. Only the rounds that the local
// player fought count, and a type that the server counts gives 0.
struct AchievementUpdateChecker {
    static int32_t Check(const AchievementData& achievement, const InGameData& battle);
    static int32_t CheckPractice(const AchievementProto& goal, const InGameData& battle);
    static int32_t CheckInGame(const AchievementProto& goal, const InGameData& battle);
};
