#include "unused/platform/SocialManager.h"

#include "core/text/StringEnum.h"
#include "engine/base/Log.h"
#include "platform/games/Social.h"

// The ids under which the games service must know the achievements and the leaderboards.
template <>
inline constexpr auto StringValues<SocialManager::Achievement> = Values<SocialManager::Achievement>({
    {SocialManager::Achievement::FinishTutorial, "achievement_finish_tutorial"},
    {SocialManager::Achievement::FirstWin, "achievement_first_win"},
    {SocialManager::Achievement::Win10, "achievement_win_10"},
    {SocialManager::Achievement::Win100, "achievement_win_100"},
    {SocialManager::Achievement::Win1000, "achievement_win_1000"},
    {SocialManager::Achievement::FirstTeamWin, "achievement_first_team_win"},
    {SocialManager::Achievement::TeamWin100, "achievement_team_win_100"},
    {SocialManager::Achievement::WinStreak5, "achievement_win_streak_5"},
    {SocialManager::Achievement::WinStreak10, "achievement_win_streak_10"},
    {SocialManager::Achievement::ReachBronze, "achievement_reach_bronze"},
    {SocialManager::Achievement::ReachSilver, "achievement_reach_silver"},
    {SocialManager::Achievement::ReachGold, "achievement_reach_gold"},
    {SocialManager::Achievement::ReachPlatinum, "achievement_reach_platinum"},
    {SocialManager::Achievement::ReachDiamond, "achievement_reach_diamond"},
    {SocialManager::Achievement::AccountLevel10, "achievement_account_level_10"},
    {SocialManager::Achievement::AccountLevel30, "achievement_account_level_30"},
    {SocialManager::Achievement::AccountLevel50, "achievement_account_level_50"},
    {SocialManager::Achievement::OpenMastery, "achievement_open_mastery"},
    {SocialManager::Achievement::CompleteMastery, "achievement_complete_mastery"},
    {SocialManager::Achievement::EnchantJewel, "achievement_enchant_jewel"},
    {SocialManager::Achievement::FirstSummon, "achievement_first_summon"},
    {SocialManager::Achievement::LevelUpController, "achievement_level_up_controller"},
    {SocialManager::Achievement::MintController, "achievement_mint_controller"},
    {SocialManager::Achievement::SocketJewel, "achievement_socket_jewel"},
    {SocialManager::Achievement::OpenMysteryBox, "achievement_open_mystery_box"},
    {SocialManager::Achievement::CompletePass, "achievement_complete_pass"},
});

template <>
inline constexpr auto StringValues<SocialManager::Leaderboard> = Values<SocialManager::Leaderboard>({
    {SocialManager::Leaderboard::Rating, "leaderboard_rating"},
    {SocialManager::Leaderboard::Wins, "leaderboard_wins"},
    {SocialManager::Leaderboard::WinStreak, "leaderboard_win_streak"},
    {SocialManager::Leaderboard::AccountLevel, "leaderboard_account_level"},
});

namespace social_manager {
template <class Enumeration, class Report>
void ReportQuietly(Enumeration member, Report report)
{
    const std::string id = StringEnum::GetStringValue(member, /*useTag=*/false);
    if (id.empty() || !Social::Active)
        return;
    try {
        report(*Social::Active, id);
    } catch (const std::exception& error) {
        Log::Info("The games service took no report for {}: {}", id, error.what());
    }
}
} // namespace social_manager

void SocialManager::ReportProgress(Achievement achievement, double rate)
{
    social_manager::ReportQuietly(
        achievement, [rate](ISocialPlatform& service, const std::string& id) { service.ReportProgress(id, rate, {}); });
}

void SocialManager::ReportScore(Leaderboard leaderboard, int64_t score)
{
    social_manager::ReportQuietly(
        leaderboard, [score](ISocialPlatform& service, const std::string& id) { service.ReportScore(score, id, {}); });
}
