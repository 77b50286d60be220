#include "servers/web/Seasons.h"

#include "data/tables/battle/SeasonProto.h"
#include "data/tables/battle/TierProto.h"
#include "servers/web/Calendar.h"
#include "servers/web/WebRule.h"
#include "servers/web/rules/PostRules.h"

namespace servers {
namespace seasons {
using namespace TAV::Table::Protocol;

constexpr int64_t Length = 13 * Week;

// The row of SystemPostTable that words the mail.
constexpr int32_t SeasonPost = 3;

// A tier's reward is the group with this number plus the tier's grade, from Bronze as 1 to Diamond as 5.
constexpr int32_t RewardGroups = 400;

void SendReward(Call& call, const api::CorvaneSeasonInfo& record)
{
    const auto& tiers = call.tables.Rows<TierProto>("TierTable");
    const auto tier = std::ranges::find(tiers, record.tier, &TierProto::tierIndex);
    if (tier != tiers.end())
        SendRewards(call, RewardGroups + tier->gradeTier,
                    {.postType = SeasonPost, .postStringIndex1 = record.season, .postStringIndex2 = record.tier});
}

// Goes back to a season that a clock which was ahead has ended too early. What was reached since then is kept.
void ReturnToSeason(Call& call, int32_t season)
{
    api::CorvaneSeasonInfo& record = call.account.season;
    std::vector<api::CorvaneSeasonInfo>& past = call.account.pastSeasons;
    for (; !past.empty() && past.front().season >= season; past.erase(past.begin())) {
        record.mmr = std::max(record.mmr, past.front().mmr);
        record.playCount += past.front().playCount;
        record.winCount += past.front().winCount;
        record.loseCount += past.front().loseCount;
    }
    record.season = season;
    record.tier = TierOfRating(call.tables, record.mmr);
    call.account.isSeasonResultNew = false;
}
} // namespace seasons

api::CorvaneSeason CurrentSeason(Call& call)
{
    const auto& rows = call.tables.Rows<seasons::SeasonProto>("SeasonTable");
    if (rows.empty())
        return {};
    const int64_t opening = StartOfWeek(call.accounts.empty() ? call.now : call.accounts.front().firstConnectTime);
    const int64_t last = std::ssize(rows) - 1;
    const int64_t current = std::clamp<int64_t>((call.now - opening) / seasons::Length, 0, last);
    const int64_t start = opening + current * seasons::Length;
    return {.season = rows[current].order,
            .startDate = start,
            .endDate = current == last ? 0 : start + seasons::Length,
            .seasonIndex = rows[current].index()};
}

void EnterSeason(Call& call)
{
    api::CorvaneSeasonInfo& record = call.account.season;

    // An old account may come from content with other tiers.
    record.tier = TierOfRating(call.tables, record.mmr);
    const int32_t season = CurrentSeason(call).season;
    const auto& tiers = call.tables.Rows<seasons::TierProto>("TierTable");

    // Without seasons or tiers in the content, the account keeps what it has.
    if (season == 0 || tiers.empty())
        return;
    if (record.season > season)
        seasons::ReturnToSeason(call, season);
    if (record.season == season)
        return;

    int32_t rating = record.mmr;
    if (record.playCount > 0) {
        seasons::SendReward(call, record);
        call.account.pastSeasons.insert(call.account.pastSeasons.begin(), record);
        call.account.isSeasonResultNew = true;

        // Who has stood above the highest tier begins no higher than the others there.
        rating = std::min(rating, tiers.back().gradeConditionMinRating) / 2;
    }
    record = {.season = season, .tier = TierOfRating(call.tables, rating), .mmr = rating};
}

int32_t TierOfRating(ServerTables& tables, int32_t rating)
{
    const auto& tiers = tables.Rows<seasons::TierProto>("TierTable");
    int32_t reached = tiers.empty() ? 0 : tiers.front().tierIndex;
    for (const auto& tier : tiers)
        if (rating >= tier.gradeConditionMinRating)
            reached = tier.tierIndex;
    return reached;
}
} // namespace servers
