#pragma once
// What matches and other rules need of the rules of controllers.
#include "servers/web/DailyCount.h"
#include "servers/web/WebRule.h"

namespace servers::controller_rules {
constexpr int64_t Minute = 60'000;

// The time after which something new, or a controller or jewel that was unsealed, can be sealed.
constexpr int32_t SealMinutes = 1;

// Refuses the call unless the condition holds.
inline void Require(bool holds, std::string message)
{
    if (!holds)
        throw Refusal{Refusal::BadRequest, std::move(message)};
}

// Refuses the call when the account lacks the asset or has sealed it.
template <class Asset>
Asset& Unsealed(std::vector<Asset>& assets, int64_t assetId)
{
    const auto found = std::ranges::find(assets, assetId, &Asset::assetId);
    Require(found != assets.end() && found->SealFlag == 0, "You don't have this, or it is sealed.");
    return *found;
}

// What has just been made can't be sealed at once.
template <class Asset>
void DelayFirstSeal(const Call& call, Asset& asset)
{
    asset.sealCoolTime = asset.firstSealCoolTime = call.now + SealMinutes * Minute;
}

// A controller's stats with all that levels and jewels add to them.
struct Stats {
    float efficiency = 0;
    float luck = 0;
    float comfort = 0;
    float resilience = 0;
};

Stats TotalStats(Call& call, ControllerItem item);

// Returns null when no controller is equipped.
ControllerItem* FindEquipped(Account& account);

// Returns the durability that a match takes from a controller with this resilience.
int32_t WearOfMatch(Call& call, float resilience);

// The FM that an account's controllers have earned today.
struct Mining {
    static constexpr const char* Feature = "mining";

    DailyCount fm;
    FIELDS(Mining, fm)
};

// Grants the levels whose time has run out. A client reports only the ends that it sees while it runs.
void SettleLevelUps(Call& call);

// Gives the waits that began while the clock was ahead their usual length: those for levels, mints, seals and mystery
// boxes.
void ShortenWaits(Call& call);
} // namespace servers::controller_rules
