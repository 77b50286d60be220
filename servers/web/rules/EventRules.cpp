// The rules of attendance events and battle passes.
#include "servers/web/rules/EventRules.h"

#include "core/ids/goods.h"
#include "core/text/StringExts.h"
#include "data/messages/AttendanceMessages.h"
#include "data/messages/PassMessages.h"
#include "data/tables/Fwd.h"
#include "data/tables/events/AttendanceProto.h"
#include "data/tables/events/AttendanceRewardProto.h"
#include "data/tables/events/PassMainProto.h"
#include "data/tables/events/PassMissionProto.h"
#include "data/tables/events/PassRewardGroupProto.h"
#include "servers/web/Calendar.h"
#include "servers/web/Trade.h"
#include "servers/web/WebRule.h"
#include "servers/web/rules/PostRules.h"

namespace servers::event_rules {
constexpr const char* Feature = "events";

// The rows of SystemPostTable that word the mails.
constexpr int32_t AttendancePost = 2;
constexpr int32_t PassPost = 20;

// What a mission counts.
enum class MissionType { Days = 1, Matches = 2, Wins = 3 };

// A pass of an account, and what its missions have been paid for.
struct PassState {
    PassInfo info;
    int64_t lastVisit = 0;
    int32_t matches = 0;
    int32_t wins = 0;
    FIELDS(PassState, info, lastVisit, matches, wins)
};

struct State {
    std::vector<AttendanceInfo> attendances;

    // Holds the latest pass, which may be over.
    std::vector<PassState> passes;
    FIELDS(State, attendances, passes)
};

AttendanceInfo* FindAttendance(State& state, int32_t index)
{
    const auto found = std::ranges::find(state.attendances, index, &AttendanceInfo::attendanceIndex);
    return found == state.attendances.end() ? nullptr : &*found;
}

bool IsTaken(const std::string& taken, int32_t slot)
{
    return std::ranges::count(StringExts::SplitToIntList(taken, ","), slot) > 0;
}

// Adds the slot to a list of taken ones, and refuses a slot that is there already.
void MarkTaken(std::string& taken, int32_t slot)
{
    if (IsTaken(taken, slot))
        throw Refusal{Refusal::BadRequest, "This reward has been claimed already."};
    taken += (taken.empty() ? "" : ",") + std::to_string(slot);
}

// --- Attendance ---

bool IsRunning(const AttendanceProto& row, int64_t now)
{
    const int64_t end = row.extraEndTime != 0 ? row.extraEndTime : row.closeTime;
    return row.isPersonalType == AttendanceType::Personal || (row.openTime <= now && now < end);
}

// A board that doesn't say how long it runs ends with its last gift.
int32_t DaysOf(const Call& call, const AttendanceProto& row)
{
    int32_t days = row.eventAttendanceDayCount;
    if (days <= 0)
        for (const auto& slot : call.tables.Rows<AttendanceRewardProto>("AttendanceRewardTable"))
            if (slot.attendanceRewardGroup == row.attendanceRewardGroup)
                days = std::max(days, slot.attendanceRewardStep);
    return days;
}

// Counts the day. On the day after its last one a board begins anew, and the gifts that were left on it go to the mail.
void Attend(Call& call, const AttendanceProto& row, AttendanceInfo& info)
{
    if (info.stepCount >= DaysOf(call, row)) {
        for (const auto& slot : call.tables.Rows<AttendanceRewardProto>("AttendanceRewardTable"))
            if (slot.attendanceRewardGroup == row.attendanceRewardGroup && !IsTaken(info.rewardIndexList, slot.index()))
                SendRewards(call, slot.rewardIndex, {.postType = AttendancePost, .postStringIndex1 = row.index()});
        info = {.attendanceIndex = row.index()};
    }
    info.attendanceTime = call.now;
    ++info.stepCount;
}

// Asking for the list is what counts as attending.
AttendanceListResponse ListAttendances(Call& call)
{
    auto state = call.account.Load<State>(Feature);
    AttendanceListResponse reply;
    for (const AttendanceProto& row : call.tables.Rows<AttendanceProto>("AttendanceTable")) {
        if (!IsRunning(row, call.now))
            continue;
        AttendanceInfo* info = FindAttendance(state, row.index());
        if (!info)
            info = &state.attendances.emplace_back(AttendanceInfo{.attendanceIndex = row.index()});
        // The last day lies ahead if the clock was wrong then.
        if (call.now / Day != info->attendanceTime / Day)
            Attend(call, row, *info);
        reply.attendanceInfoList.push_back(*info);
    }
    call.account.Store(Feature, state);
    return reply;
}

AttendanceRewardResponse ClaimAttendance(Call& call, const AttendacneRewardRequest& request)
{
    const auto& event = RowWithIndex<AttendanceProto>(call, "AttendanceTable", request.attendanceIndex);
    const auto& slot =
        RowWithIndex<AttendanceRewardProto>(call, "AttendanceRewardTable", request.attendanceRewardIndex);
    auto state = call.account.Load<State>(Feature);
    AttendanceInfo* info = FindAttendance(state, event.index());
    if (!info || !IsRunning(event, call.now) || slot.attendanceRewardGroup != event.attendanceRewardGroup ||
        slot.attendanceRewardStep > info->stepCount)
        throw Refusal{Refusal::BadRequest, "This day's reward can't be claimed."};
    MarkTaken(info->rewardIndexList, slot.index());
    call.account.Store(Feature, state);
    return {.attendanceInfo = *info,
            .rewardPostList =
                SendRewards(call, slot.rewardIndex, {.postType = AttendancePost, .postStringIndex1 = event.index()})};
}

// --- Battle passes ---

// Returns null when the latest pass is over or missing from the table.
PassState* RunningPass(Call& call, State& state)
{
    if (state.passes.empty())
        return nullptr;
    PassState& latest = state.passes.back();
    const bool isRunning = call.now < latest.info.endTime;
    const auto isItsRow = [&](const PassMainProto& row) { return row.index() == latest.info.passMainIndex; };
    return isRunning && call.tables.Find<PassMainProto>("PassMainTable", isItsRow) ? &latest : nullptr;
}

int32_t FinishedMatches(const Account& account)
{
    return account.Career().playCount - account.leftMatches;
}

// Returns how often the mission has been fulfilled since the last visit. The visit that ends the pass comes too late to
// count itself.
int32_t NewlyFulfilled(const Call& call, const PassState& pass, MissionType type)
{
    switch (type) {
    case MissionType::Days: return call.now < pass.info.endTime && call.now / Day != pass.lastVisit / Day;
    case MissionType::Matches: return std::max(0, FinishedMatches(call.account) - pass.matches);
    case MissionType::Wins: return std::max(0, call.account.Career().winCount - pass.wins);
    }
    return 0;
}

void PayMissions(Call& call, const PassMainProto& row, PassState& pass)
{
    if (StartOfWeek(call.now) != StartOfWeek(pass.lastVisit))
        pass.info.weeklyAcquireExp = 0;
    int32_t earned = 0;
    for (const PassMissionProto& mission : call.tables.Rows<PassMissionProto>("PassMissionTable"))
        if (mission.passMissionGroup == row.missionGroup)
            earned += mission.expValue * NewlyFulfilled(call, pass, static_cast<MissionType>(mission.missionType));
    earned = std::min(earned, row.weeklyLimitedExp - pass.info.weeklyAcquireExp);
    if (earned > 0) {
        Give(call, GoodsType::Item, row.passExpItem, earned);
        pass.info.weeklyAcquireExp += earned;
    }
    pass.lastVisit = call.now;
    pass.matches = FinishedMatches(call.account);
    pass.wins = call.account.Career().winCount;
}

bool IsEarned(const Account& account, const PassMainProto& row, const PassRewardGroupProto& slot)
{
    const bool isLocked = !slot.IsFree() && account.ItemCount(row.passUpgradeItem) == 0;
    return slot.passRewardGroup == row.passRewardGroup && !isLocked &&
           account.ItemCount(row.passExpItem) >= slot.passRewardExp;
}

// Mails what the player has earned but not collected, and takes the points and the upgrade back.
void EndPass(Call& call, const PassMainProto& row, PassState& pass)
{
    PayMissions(call, row, pass);
    for (const auto& slot : call.tables.Rows<PassRewardGroupProto>("PassRewardGroupTable"))
        if (IsEarned(call.account, row, slot) && !IsTaken(pass.info.rewardPassList, slot.index()))
            SendRewards(call, slot.rewardIndex, {.postType = PassPost, .postStringIndex1 = row.index()});
    for (const int32_t item : {row.passExpItem, row.passUpgradeItem})
        PayItem(call, item, call.account.ItemCount(item));
}

// A personal pass runs from today on.
void SetPeriod(const Call& call, const PassMainProto& row, PassInfo& pass)
{
    const bool isPersonal = row.isPersonalPeriod > 0;
    pass.startTime = isPersonal ? call.now / Day * Day : row.passOpenTime;
    pass.endTime = isPersonal ? pass.startTime + row.isPersonalPeriod * Day : row.passCloseTime;
}

// Matches from before the pass began earn nothing.
PassState BeginPass(const Call& call, const PassMainProto& row)
{
    PassState pass{.info = {.passMainIndex = row.index()},
                   .matches = FinishedMatches(call.account),
                   .wins = call.account.Career().winCount};
    SetPeriod(call, row, pass.info);
    return pass;
}

// Ends the latest pass, and begins the one that follows it in the table. The first follows the last.
void BeginNextPass(Call& call, State& state)
{
    auto rows = call.tables.Rows<PassMainProto>("PassMainTable");
    if (!state.passes.empty()) {
        PassState& latest = state.passes.back();
        const auto row = std::ranges::find(rows, latest.info.passMainIndex, &PassMainProto::passMainIndex);
        if (row != rows.end()) {
            EndPass(call, *row, latest);
            std::ranges::rotate(rows, row + 1);
        }
        state.passes.clear();
    }
    const auto next = std::ranges::find_if(
        rows, [&](const auto& row) { return row.passOpenTime <= call.now && call.now < row.passCloseTime; });
    if (next != rows.end())
        state.passes.push_back(BeginPass(call, *next));
}

PassListResponse ListPasses(Call& call)
{
    auto state = call.account.Load<State>(Feature);
    if (!RunningPass(call, state))
        BeginNextPass(call, state);
    PassListResponse reply;
    for (PassState& pass : state.passes) {
        const auto& row = RowWithIndex<PassMainProto>(call, "PassMainTable", pass.info.passMainIndex);

        // A pass begins in the future if the clock was ahead then.
        if (pass.info.startTime > call.now)
            SetPeriod(call, row, pass.info);
        PayMissions(call, row, pass);
        reply.passInfoList.push_back(pass.info);
    }

    // Every entry to the lobby asks for the passes, so a new account learns here of the items that it starts with.
    reply.itemList = call.account.items;
    call.account.Store(Feature, state);
    return reply;
}

PassRewardResponse ClaimPass(Call& call, const PassRewardRequest& request)
{
    const auto& row = RowWithIndex<PassMainProto>(call, "PassMainTable", request.passMainIndex);
    const auto& slot = RowWithIndex<PassRewardGroupProto>(call, "PassRewardGroupTable", request.passRewardIndex);
    auto state = call.account.Load<State>(Feature);
    PassState* pass = RunningPass(call, state);
    if (!pass || pass->info.passMainIndex != row.index())
        throw Refusal{Refusal::EventHasEnded};
    if (!IsEarned(call.account, row, slot))
        throw Refusal{Refusal::BadRequest, "This reward of the pass isn't earned yet."};
    MarkTaken(pass->info.rewardPassList, slot.index());
    call.account.Store(Feature, state);

    PassRewardResponse reply{.passInfo = pass->info};
    if (const auto rewards =
            SendRewards(call, slot.rewardIndex, {.postType = PassPost, .postStringIndex1 = row.index()});
        !rewards.empty())
        reply.rewardPost = rewards.front();
    return reply;
}

const bool s_registered = AddWebRules({
    {"attendance/list", ListAttendances},
    {"attendance/reward", ClaimAttendance},
    {"pass/passList", ListPasses},
    {"pass/passReward", ClaimPass},
});
} // namespace servers::event_rules

bool servers::HasPassBenefit(Call& call)
{
    auto state = call.account.Load<event_rules::State>(event_rules::Feature);
    const event_rules::PassState* pass = event_rules::RunningPass(call, state);
    if (!pass)
        return false;
    const auto& row = RowWithIndex<PassMainProto>(call, "PassMainTable", pass->info.passMainIndex);
    return row.passBenefitGroup != 0 && call.account.ItemCount(row.passUpgradeItem) > 0;
}
