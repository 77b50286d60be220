// The rules of achievements and mastery events.
#include "servers/web/rules/AchievementRules.h"

#include "core/ids/account.h"
#include "data/messages/AchievementMessages.h"
#include "data/tables/Fwd.h"
#include "data/tables/events/AchievementProto.h"
#include "data/tables/events/EventAchievementProto.h"
#include "data/tables/events/EventFighterMasteryPhaseProto.h"
#include "data/tables/events/EventFighterMasteryProto.h"
#include "servers/web/Calendar.h"
#include "servers/web/Points.h"
#include "servers/web/WebRule.h"
#include "servers/web/rules/PostRules.h"

namespace servers::achievement_rules {
constexpr const char* Feature = "achievements";

// The rows of SystemPostTable that word the mails.
constexpr int32_t AchievementPost = 5;
constexpr int32_t MasteryEventPost = 6;

// What this server counts.
struct Counts {
    int32_t accountLevel = 0;
    int32_t masteryLevels = 0;
    int32_t matches = 0;
    int32_t wins = 0;
    int32_t defeats = 0;
    int32_t nicknameChanges = 0;
    FIELDS(Counts, accountLevel, masteryLevels, matches, wins, defeats, nicknameChanges)

    // Gives 0 for the types that this server doesn't count.
    int32_t Of(AchievementType type) const
    {
        switch (type) {
        case AchievementType::AccountLevel: return accountLevel;
        case AchievementType::MasteryTotalLevel: return masteryLevels;
        case AchievementType::InGamePlay: return matches;
        case AchievementType::InGameWin: return wins;
        case AchievementType::InGameLose: return defeats;
        case AchievementType::ChangeNickname: return nicknameChanges;
        default: return 0;
        }
    }
};

// A phase of a mastery event that was reached while the event ran.
struct ReachedPhase {
    int32_t event = 0;
    int32_t phase = 0;

    // The phase as it was reached, since it may leave the tables. Those from before it was kept have none.
    std::optional<EventFighterMasteryPhaseProto> row;
    FIELDS(ReachedPhase, event, phase, row)
};

// What an account has reached and claimed.
struct Progress {
    std::vector<AchievementInfo> records;

    // The start of the month whose events these are.
    int64_t month = 0;

    // What the account had before that month. It counts for no event.
    Counts before;

    // The client still has the records of the month before.
    bool isMonthNew = false;

    // Events that share their phases also share the rewards, so each phase is here once.
    std::vector<ReachedPhase> reachedPhases;

    std::vector<int32_t> claimedPhases;
    FIELDS(Progress, records, month, before, isMonthNew, reachedPhases, claimedPhases)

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

Counts CountsOf(const Call& call)
{
    const api::CorvaneSeasonInfo career = call.account.Career();
    return {.accountLevel = LevelOf(call.tables, call.account.exp),
            .masteryLevels = call.account.TotalMasteryLevel(),
            .matches = career.playCount,
            .wins = career.winCount,
            .defeats = career.loseCount,
            .nicknameChanges = call.account.nicknameChanges};
}

bool IsOfEvent(Call& call, const AchievementProto& row)
{
    return call.tables.Find<EventAchievementProto>("EventAchievementTable", [&](const EventAchievementProto& event) {
        return event.achievementGroupIndex == row.achievementGroupIndex;
    });
}

// The goals of an event stand still outside of its time.
bool CountsNow(Call& call, const AchievementProto& row)
{
    const auto isItsTime = [&](const EventAchievementProto& event) {
        return event.achievementGroupIndex == row.achievementGroupIndex && event.startDateTime <= call.now &&
               call.now < event.endDateTime;
    };
    return !IsOfEvent(call, row) || call.tables.Find<EventAchievementProto>("EventAchievementTable", isItsTime);
}

void SendReward(Call& call, const AchievementProto& row)
{
    SendPost(call, {.postType = AchievementPost,
                    .contentsType = static_cast<int32_t>(row.clearRewardGoodsType),
                    .contentsIndex = row.clearRewardGoodsIndex,
                    .contentsCount = row.clearRewardCount,
                    .postStringIndex1 = row.index()});
}

AchievementUpdateResponse Report(Call& call, const AchievementUpdateRequest& request)
{
    auto progress = call.account.Load<Progress>(Feature);
    AchievementUpdateResponse reply;
    for (const AchievementUpdateInfo& counted : request.CheckAchievement) {
        const auto& row = RowWithIndex<AchievementProto>(call, "AchievementTable", counted.AchievementIndex);
        if (row.checkTarget != 1)
            throw Refusal{Refusal::BadRequest, "Only the server counts this goal."};
        if (CountsNow(call, row))
            progress.Raise(row, int64_t{progress.RecordOf(row).ProcessCount} + counted.AchievementNeedValue);
        reply.Achievement.push_back(progress.RecordOf(row));
    }
    call.account.Store(Feature, progress);
    return reply;
}

AchievementRewardResponse Claim(Call& call, const AchievementRewardRequest& request)
{
    const auto& row = RowWithIndex<AchievementProto>(call, "AchievementTable", request.AchievementIndex);
    auto progress = call.account.Load<Progress>(Feature);
    AchievementInfo& record = progress.RecordOf(row);
    if (record.ProcessCount < row.needCount || record.RewardGiveTime > 0)
        throw IsOfEvent(call, row) ? Refusal{Refusal::EventHasEnded}
                                   : Refusal{Refusal::BadRequest, "This reward can't be claimed."};
    record.RewardGiveTime = call.now;
    SendReward(call, row);
    call.account.Store(Feature, progress);
    return {.RewardAchievement = record};
}

// --- Events ---

int32_t MasteryLevelsOfMonth(const Call& call, const Progress& progress)
{
    return call.account.TotalMasteryLevel() - progress.before.masteryLevels;
}

EventMasteryAchievementResponse StateOfEvent(Call& call, int32_t eventIndex)
{
    const auto progress = call.account.Load<Progress>(Feature);
    std::string claimed;
    for (const int32_t phase : progress.claimedPhases)
        claimed += (claimed.empty() ? "" : ",") + std::to_string(phase);
    return {.Info = {eventIndex, MasteryLevelsOfMonth(call, progress), claimed}};
}

EventMasteryAchievementResponse MasteryEvent(Call& call, const EventMasteryAchievementInfoRequest& request)
{
    const auto& event =
        RowWithIndex<EventFighterMasteryProto>(call, "EventFighterMasteryTable", request.EventFighterMasteryIndex);
    return StateOfEvent(call, event.index());
}

bool CanClaim(const Call& call, const Progress& progress, const EventFighterMasteryProto& event,
              const EventFighterMasteryPhaseProto& phase)
{
    const bool isUsed = event.UseData() && phase.UseData();
    const bool isRunning = event.startDateTime <= call.now && call.now < event.endDateTime;
    const bool isReached = phase.eventFighterMasteryPhaseGroup == event.eventFighterMasteryPhaseGroup &&
                           phase.needTotalLevel <= MasteryLevelsOfMonth(call, progress);
    return isUsed && isRunning && isReached && std::ranges::count(progress.claimedPhases, phase.index()) == 0;
}

void SendReward(Call& call, int32_t masteryEvent, const EventFighterMasteryPhaseProto& phase)
{
    SendPost(call, {.postType = MasteryEventPost,
                    .contentsType = static_cast<int32_t>(phase.rewardGoodsType),
                    .contentsIndex = phase.rewardGoodsIndex,
                    .contentsCount = phase.rewardCount,
                    .postStringIndex1 = masteryEvent});
}

EventMasteryAchievementResponse ClaimPhase(Call& call, const EventMasteryAchievementRewardRequest& request)
{
    const auto& event =
        RowWithIndex<EventFighterMasteryProto>(call, "EventFighterMasteryTable", request.EventFighterMasteryIndex);
    const auto& phase = RowWithIndex<EventFighterMasteryPhaseProto>(call, "EventFighterMasteryPhaseTable",
                                                                    request.EventFighterMasteryPhaseIndex);
    auto progress = call.account.Load<Progress>(Feature);
    if (!CanClaim(call, progress, event, phase))
        throw Refusal{Refusal::EventHasEnded};
    progress.claimedPhases.push_back(phase.index());
    SendReward(call, event.index(), phase);
    call.account.Store(Feature, progress);
    return StateOfEvent(call, event.index());
}

struct PhaseOfEvent {
    const EventFighterMasteryProto& event;
    const EventFighterMasteryPhaseProto& phase;
};

std::vector<PhaseOfEvent> PhasesOfEvents(Call& call)
{
    std::vector<PhaseOfEvent> phases;
    for (const auto& event : call.tables.Rows<EventFighterMasteryProto>("EventFighterMasteryTable"))
        for (const auto& phase : call.tables.Rows<EventFighterMasteryPhaseProto>("EventFighterMasteryPhaseTable"))
            if (phase.eventFighterMasteryPhaseGroup == event.eventFighterMasteryPhaseGroup)
                phases.push_back({event, phase});
    return phases;
}

// Counts what the account has done since the last time, and returns the records that this has moved.
std::vector<AchievementInfo> CountProgress(Call& call, Progress& progress)
{
    std::vector<AchievementInfo> moved;
    const Counts counts = CountsOf(call);
    for (const AchievementProto& row : call.tables.Rows<AchievementProto>("AchievementTable")) {
        if (!CountsNow(call, row))
            continue;
        const int32_t before = IsOfEvent(call, row) ? progress.before.Of(row.achievementType) : 0;
        if (progress.Raise(row, counts.Of(row.achievementType) - before))
            moved.push_back(progress.RecordOf(row));
    }
    for (const auto& [event, phase] : PhasesOfEvents(call))
        if (CanClaim(call, progress, event, phase) &&
            std::ranges::count(progress.reachedPhases, phase.index(), &ReachedPhase::phase) == 0)
            progress.reachedPhases.push_back({event.index(), phase.index(), phase});
    return moved;
}

// Begins all events anew. What could have been claimed goes to the mail.
void BeginEvents(Call& call, Progress& progress, int64_t lastMonth)
{
    // What hasn't been counted yet was done at the last visit, and belongs to the events of that time.
    const int64_t lastVisit = std::max(lastMonth, call.account.lastConnectTime);
    Call visit{call.account, call.accounts, call.tables, call.backend, lastVisit};
    CountProgress(visit, progress);
    for (const AchievementProto& row : call.tables.Rows<AchievementProto>("AchievementTable")) {
        if (!IsOfEvent(call, row))
            continue;
        AchievementInfo& record = progress.RecordOf(row);
        if (record.ProcessCount >= row.needCount && record.RewardGiveTime == 0)
            SendReward(call, row);
        record.ProcessCount = record.CompleteCount = 0;
        record.RewardGiveTime = 0;
    }
    for (const ReachedPhase& reached : progress.reachedPhases) {
        const auto* known = call.tables.Find<EventFighterMasteryPhaseProto>(
            "EventFighterMasteryPhaseTable", [&](const auto& row) { return row.index() == reached.phase; });
        const auto* phase = reached.row ? &*reached.row : known;
        if (phase && std::ranges::count(progress.claimedPhases, reached.phase) == 0)
            SendReward(call, reached.event, *phase);
    }
    progress.reachedPhases.clear();
    progress.claimedPhases.clear();
    progress.before = CountsOf(call);
    progress.isMonthNew = true;
}

const bool s_registered = AddWebRules({
    {"archieve/checkAchievement", Report},
    {"archieve/reward", Claim},
    {"fighterMasteryEvent/info", MasteryEvent},
    {"fighterMasteryEvent/reward", ClaimPhase},
});
} // namespace servers::achievement_rules

void servers::EnterMonth(Call& call)
{
    using namespace achievement_rules;
    auto progress = call.account.Load<Progress>(Feature);
    const int64_t lastMonth = std::exchange(progress.month, StartOfMonth(call.now));
    if (lastMonth == progress.month)
        return;

    // All that a new account has done counts for the events of its first month. An old account may come from a time
    // when the events had no months.
    if (lastMonth != 0 || call.account.firstConnectTime < progress.month)
        BeginEvents(call, progress, lastMonth);
    call.account.Store(Feature, progress);
}

std::vector<AchievementInfo> servers::AchievementNews(Call& call, bool everything)
{
    using namespace achievement_rules;
    auto progress = call.account.Load<Progress>(Feature);
    const std::vector<AchievementInfo> moved = CountProgress(call, progress);
    const bool isMonthNew = std::exchange(progress.isMonthNew, false);
    call.account.Store(Feature, progress);
    return everything || isMonthNew ? progress.records : moved;
}

bool servers::HasMasteryEventReward(Call& call)
{
    using namespace achievement_rules;
    const auto progress = call.account.Load<Progress>(Feature);
    return std::ranges::any_of(PhasesOfEvents(call), [&](const PhaseOfEvent& each) {
        return CanClaim(call, progress, each.event, each.phase);
    });
}
