// The rules of achievements and mastery events.
#include "core/ids/account.h"
#include "data/messages/AchievementMessages.h"
#include "data/tables/Fwd.h"
#include "data/tables/events/AchievementProto.h"
#include "data/tables/events/EventFighterMasteryPhaseProto.h"
#include "data/tables/events/EventFighterMasteryProto.h"
#include "peers/web/Achievements.h"
#include "peers/web/Mailbox.h"
#include "peers/web/Points.h"
#include "peers/web/WebRule.h"

namespace peers::achievement_rules {
constexpr const char* Feature = "achievements";

// The rows of SystemPostTable that word the mails.
constexpr int32_t AchievementPost = 5;
constexpr int32_t MasteryEventPost = 6;

// What an account has reached and claimed.
struct Progress {
    std::vector<AchievementInfo> records;
    std::vector<int32_t> claimedPhases;
    FIELDS(Progress, records, claimedPhases)

    AchievementInfo& RecordOf(const AchievementProto& row)
    {
        const auto found = std::ranges::find(records, row.index(), &AchievementInfo::AchievementIndex);
        if (found != records.end())
            return *found;
        return records.emplace_back(AchievementInfo{.AchievementIndex = row.index(),
                                                    .AchievementType = static_cast<int32_t>(row.achievementType),
                                                    .AchievementGroupIndex = row.achievementGroupIndex});
    }

    // Progress never falls, and ends at the goal. Returns whether it has moved.
    bool Raise(const AchievementProto& row, int64_t count)
    {
        const auto reached = static_cast<int32_t>(std::min<int64_t>(count, row.needCount));
        if (reached <= 0 || reached <= RecordOf(row).ProcessCount)
            return false;
        AchievementInfo& record = RecordOf(row);
        record.ProcessCount = reached;
        record.CompleteCount = reached == row.needCount;
        return true;
    }
};

template <class Row>
const Row& RowOf(Call& call, const std::string& table, int32_t index)
{
    const Row* found = call.tables.Find<Row>(table, [&](const Row& row) { return row.index() == index; });
    if (!found)
        throw Refusal{};
    return *found;
}

int32_t MasteryLevelsOf(const Account& account)
{
    int32_t levels = 0;
    for (const FighterMasteryInfoProfile& fighter : account.mastery)
        levels += fighter.masteryInfo ? fighter.masteryInfo->totalLevel : 0;
    return levels;
}

// Gives 0 for the types that this server doesn't count.
int32_t CountOf(Call& call, AchievementType type)
{
    switch (type) {
    case AchievementType::AccountLevel: return LevelOf(call.tables, call.account.exp);
    case AchievementType::MasteryTotalLevel: return MasteryLevelsOf(call.account);
    case AchievementType::InGamePlay: return call.account.season.playCount;
    case AchievementType::InGameWin: return call.account.season.winCount;
    case AchievementType::InGameLose: return call.account.season.loseCount;
    case AchievementType::ChangeNickname: return call.account.nicknameChanges;
    default: return 0;
    }
}

AchievementUpdateResponse Report(Call& call, const AchievementUpdateRequest& request)
{
    auto progress = call.account.Load<Progress>(Feature);
    AchievementUpdateResponse reply;
    for (const AchievementUpdateInfo& counted : request.CheckAchievement) {
        const auto& row = RowOf<AchievementProto>(call, "AchievementTable", counted.AchievementIndex);
        if (row.checkTarget != 1)
            throw Refusal{};
        progress.Raise(row, int64_t{progress.RecordOf(row).ProcessCount} + counted.AchievementNeedValue);
        reply.Achievement.push_back(progress.RecordOf(row));
    }
    call.account.Store(Feature, progress);
    return reply;
}

AchievementRewardResponse Claim(Call& call, const AchievementRewardRequest& request)
{
    const auto& row = RowOf<AchievementProto>(call, "AchievementTable", request.AchievementIndex);
    auto progress = call.account.Load<Progress>(Feature);
    AchievementInfo& record = progress.RecordOf(row);
    if (record.ProcessCount < row.needCount || record.RewardGiveTime > 0)
        throw Refusal{};
    record.RewardGiveTime = call.now;
    SendPost(call, {.postType = AchievementPost,
                    .contentsType = static_cast<int32_t>(row.clearRewardGoodsType),
                    .contentsIndex = row.clearRewardGoodsIndex,
                    .contentsCount = row.clearRewardCount,
                    .postStringIndex1 = row.index()});
    call.account.Store(Feature, progress);
    return {.RewardAchievement = record};
}

EventMasteryAchievementResponse StateOfEvent(Call& call, int32_t eventIndex)
{
    std::string claimed;
    for (const int32_t phase : call.account.Load<Progress>(Feature).claimedPhases)
        claimed += (claimed.empty() ? "" : ",") + std::to_string(phase);
    return {.Info = {eventIndex, MasteryLevelsOf(call.account), claimed}};
}

EventMasteryAchievementResponse MasteryEvent(Call& call, const EventMasteryAchievementInfoRequest& request)
{
    const auto& event =
        RowOf<EventFighterMasteryProto>(call, "EventFighterMasteryTable", request.EventFighterMasteryIndex);
    return StateOfEvent(call, event.index());
}

bool CanClaim(const Call& call, const Progress& progress, const EventFighterMasteryProto& event,
              const EventFighterMasteryPhaseProto& phase)
{
    const bool isRunning = event.startDateTime <= call.now && call.now < event.endDateTime;
    const bool isReached = phase.eventFighterMasteryPhaseGroup == event.eventFighterMasteryPhaseGroup &&
                           phase.needTotalLevel <= MasteryLevelsOf(call.account);
    return isRunning && isReached && std::ranges::count(progress.claimedPhases, phase.index()) == 0;
}

EventMasteryAchievementResponse ClaimPhase(Call& call, const EventMasteryAchievementRewardRequest& request)
{
    const auto& event =
        RowOf<EventFighterMasteryProto>(call, "EventFighterMasteryTable", request.EventFighterMasteryIndex);
    const auto& phase = RowOf<EventFighterMasteryPhaseProto>(call, "EventFighterMasteryPhaseTable",
                                                             request.EventFighterMasteryPhaseIndex);
    auto progress = call.account.Load<Progress>(Feature);
    if (!CanClaim(call, progress, event, phase))
        throw Refusal{};
    progress.claimedPhases.push_back(phase.index());
    SendPost(call, {.postType = MasteryEventPost,
                    .contentsType = static_cast<int32_t>(phase.rewardGoodsType),
                    .contentsIndex = phase.rewardGoodsIndex,
                    .contentsCount = phase.rewardCount,
                    .postStringIndex1 = event.index()});
    call.account.Store(Feature, progress);
    return StateOfEvent(call, event.index());
}

const bool s_registered = AddWebRules({
    {"archieve/checkAchievement", Report},
    {"archieve/reward", Claim},
    {"fighterMasteryEvent/info", MasteryEvent},
    {"fighterMasteryEvent/reward", ClaimPhase},
});
} // namespace peers::achievement_rules

std::vector<AchievementInfo> peers::AchievementNews(Call& call, bool everything)
{
    auto progress = call.account.Load<achievement_rules::Progress>(achievement_rules::Feature);
    std::vector<AchievementInfo> news;
    for (const AchievementProto& row : call.tables.Rows<AchievementProto>("AchievementTable"))
        if (progress.Raise(row, achievement_rules::CountOf(call, row.achievementType)))
            news.push_back(progress.RecordOf(row));
    if (!news.empty())
        call.account.Store(achievement_rules::Feature, progress);
    return everything ? progress.records : news;
}

bool peers::HasMasteryEventReward(Call& call)
{
    const auto progress = call.account.Load<achievement_rules::Progress>(achievement_rules::Feature);
    for (const auto& event : call.tables.Rows<EventFighterMasteryProto>("EventFighterMasteryTable"))
        for (const auto& phase : call.tables.Rows<EventFighterMasteryPhaseProto>("EventFighterMasteryPhaseTable"))
            if (achievement_rules::CanClaim(call, progress, event, phase))
                return true;
    return false;
}
