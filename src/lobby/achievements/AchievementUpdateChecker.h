#pragma once
#include "data/tables/Fwd.h"

class AchievementData;
class InGameData;

// Counts what a finished battle adds to an achievement that only the client can judge. A type that the server counts
// gives 0. Most types look only at the rounds that the local player fought. Some ask the InGameManager who was in the
// teams instead: they give 0 once the battle's scene has gone.
struct AchievementUpdateChecker {
    static int32_t Check(const AchievementData& achievement, const InGameData& battle);
    static int32_t CheckPractice(const AchievementProto& goal, const InGameData& battle);
    static int32_t CheckInGame(const AchievementProto& goal, const InGameData& battle);
};
