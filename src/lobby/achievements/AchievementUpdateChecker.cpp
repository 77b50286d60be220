#include "lobby/achievements/AchievementUpdateChecker.h"

#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Team.h"
#include "core/ids/account.h"
#include "core/ids/fighters.h"
#include "core/ids/tables.h"
#include "data/model/account/MyInfo.h"
#include "data/model/achievements/AchievementData.h"
#include "data/model/match/InGameData.h"
#include "data/model/match/InGameFighterData.h"
#include "data/tables/events/AchievementProto.h"

namespace {
std::vector<const InGameRoundData*> OwnRoundsOf(const InGameData& battle)
{
    std::vector<const InGameRoundData*> rounds;
    for (const InGameRoundData& round : battle.RoundDataList)
        if (round.MyFighterData && round.MyFighterData->AccountID == MyInfo::Account()->AccountID)
            rounds.push_back(&round);
    return rounds;
}

int32_t CountOfPracticeRound(const AchievementProto& goal, const InGameFighterData& own)
{
    using enum AchievementType;
    switch (goal.achievementType) {
    case PracticeModeAction: return own.GetActionCount(AchievementInGameAction{goal.achievementValue03});
    case PracticeModeComboCount: return own.GetComboCompleteCount(goal.achievementValue04);
    case PracticeModeComboSkillCount: return own.GetUseSkillCount(SkillKindType::Combo);
    case PracticeModeGuardCrushCount: return own.GuardCrushCount;
    case PracticeModeUseSkillFighter:
        return own.Index == goal.achievementValue01 ? own.GetUseSkillCount(goal.achievementValue03) : 0;
    default: return 0;
    }
}

int32_t CountOfMatchRound(const AchievementProto& goal, const InGameRoundData& round)
{
    const InGameFighterData& own = *round.MyFighterData;
    const int32_t skill = goal.achievementValue03;
    const SkillKindType kind{goal.achievementValue03};
    const int32_t actions = own.GetActionCount(AchievementInGameAction{goal.achievementValue03});
    const int32_t combos = own.GetComboCompleteCount(goal.achievementValue04);
    const bool isFighter = own.Index == goal.achievementValue01;
    const bool isPairing =
        isFighter && round.OtherFighterData && round.OtherFighterData->Index == goal.achievementValue02;
    const bool won = own.Result == eGameResult::Win;
    const bool inTime = round.PlayTime <= static_cast<float>(goal.achievementValue04);

    using enum AchievementType;
    switch (goal.achievementType) {
    case InGamePerpect: return own.IsPerpectKO;
    case InGamePerpectFighter: return isFighter && own.IsPerpectKO;
    case InGamePerpectFighterToFighter: return isPairing && own.IsPerpectKO;
    case InGamePerpectInTimeFighter: return isFighter && inTime && own.IsPerpectKO;
    case InGameAction: return actions;
    case InGameActionFighter: return isFighter ? actions : 0;
    case InGameActionFighterToFighter: return isPairing ? actions : 0;
    case InGameComboCount: return combos;
    case InGameComboCountFighter: return isFighter ? combos : 0;
    case InGameDrawCount: return own.Result == eGameResult::Draw;
    case InGameRoundFighterToFighter: return won && isPairing;
    case InGameRoundWinNoActionFighter: return won && isFighter && actions == 0;
    case InGameRoundWinOnlyUseSkill: return won && own.CheckOnlyUseSkill(kind);
    case InGameRoundWinOnlyUseSkillFighter: return won && isFighter && own.CheckOnlyUseSkill(kind);
    case InGameRoundWinOnlyUseSkillIndexFighter: return won && isFighter && own.CheckOnlyUseSkill(skill);
    case InGameRoundWinNoUseSkillFighter: return won && isFighter && own.GetUseSkillCount(kind) == 0;
    case InGameRoundWinLastSkillFighter: return won && isFighter && own.LastHitSkillIndex == skill;
    case InGameRoundWinLastSkillFighterToFighter: return won && isPairing && own.LastHitSkillIndex == skill;
    case InGameRoundWinInTime: return won && inTime;
    case InGameRoundWinInTimeFighter: return won && isFighter && inTime;
    case InGameRoundWinInTimeFighterToFighter: return won && isPairing && inTime;
    default: return 0;
    }
}

// A player who fought no round has not won with any kind of skill.
bool WonWithOneSkillKind(const AchievementProto& goal, const InGameData& battle)
{
    const bool anyFighter = goal.achievementType == AchievementType::InGameWinOnlyUseSkill;
    const auto fits = [&](const InGameRoundData* round) {
        const InGameFighterData& own = *round->MyFighterData;
        return (anyFighter || own.Index == goal.achievementValue01) &&
               own.CheckOnlyUseSkill(SkillKindType{goal.achievementValue03});
    };
    const auto rounds = OwnRoundsOf(battle);
    return battle.Result == eGameResult::Win && !rounds.empty() && std::ranges::all_of(rounds, fits);
}

bool WonThePairing(const AchievementProto& goal, const InGameData& battle)
{
    const Team* own = InGameManager::Instance()->currentControlTeam();
    const Team* other = InGameManager::Instance()->currentOtherTeam();
    return battle.Result == eGameResult::Win && own && other && own->HasCharacter(goal.achievementValue01) &&
           other->HasCharacter(goal.achievementValue02);
}

bool PlayedInTheLineUp(const AchievementProto& goal)
{
    const Team* own = InGameManager::Instance()->currentControlTeam();
    return InGameManager::ModeType == ModeType::Multi_TeamMatch && own &&
           own->HasCharacter(MyInfo::Account()->AccountID, goal.achievementValue01) &&
           own->HasCharacter(goal.achievementValue02) && own->HasCharacter(goal.achievementValue03);
}
} // namespace

int32_t AchievementUpdateChecker::Check(const AchievementData& achievement, const InGameData& battle)
{
    if (!achievement.TableData)
        return 0;
    const AchievementProto& goal = *achievement.TableData;
    return battle.IsPracticeMode ? CheckPractice(goal, battle) : CheckInGame(goal, battle);
}

int32_t AchievementUpdateChecker::CheckPractice(const AchievementProto& goal, const InGameData& battle)
{
    if (goal.achievementType == AchievementType::PracticeModePlay)
        return 1;
    int32_t count = 0;
    for (const InGameRoundData* round : OwnRoundsOf(battle))
        count += CountOfPracticeRound(goal, *round->MyFighterData);
    return count;
}

int32_t AchievementUpdateChecker::CheckInGame(const AchievementProto& goal, const InGameData& battle)
{
    switch (goal.achievementType) {
    case AchievementType::InGameWinFighterToFighter: return WonThePairing(goal, battle);
    case AchievementType::InGamePlayTeamSettingFighter: return PlayedInTheLineUp(goal);
    case AchievementType::InGameWinOnlyUseSkill:
    case AchievementType::InGameWinOnlyUseSkillFighter: return WonWithOneSkillKind(goal, battle);
    default: break;
    }
    int32_t count = 0;
    for (const InGameRoundData* round : OwnRoundsOf(battle))
        count += CountOfMatchRound(goal, *round);
    return count;
}
