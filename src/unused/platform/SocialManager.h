#pragma once
#include <cstdint>

// Reports achievements and scores to the games service that is active. Without one, and when the service fails, a
// report is dropped. The service's achievements are not those of the AchievementManager, and the game reports none yet.
struct SocialManager {
    enum class Achievement {
        FinishTutorial,
        FirstWin,
        Win10,
        Win100,
        Win1000,
        FirstTeamWin,
        TeamWin100,
        WinStreak5,
        WinStreak10,
        ReachBronze,
        ReachSilver,
        ReachGold,
        ReachPlatinum,
        ReachDiamond,
        AccountLevel10,
        AccountLevel30,
        AccountLevel50,
        OpenMastery,
        CompleteMastery,
        EnchantJewel,
        FirstSummon,
        LevelUpController,
        MintController,
        SocketJewel,
        OpenMysteryBox,
        CompletePass,
    };

    enum class Leaderboard {
        Rating,
        Wins,
        WinStreak,
        AccountLevel,
    };

    // `rate` is in percent.
    static void ReportProgress(Achievement achievement, double rate);

    static void ReportScore(Leaderboard leaderboard, int64_t score);
};
