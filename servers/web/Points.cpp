#include "servers/web/Points.h"

#include "data/tables/account/AccountLevelingProto.h"
#include "data/tables/battle/RankProto.h"
#include "data/tables/fighters/CharacterProto.h"
#include "data/tables/items/ControllerEnergyProto.h"
#include "servers/web/Settings.h"
#include "servers/web/rules/EventRules.h"

namespace servers {
namespace points {
using namespace TAV::Table::Protocol;

// A notice names it to the player: System.Corvane.Matching.TimeNotice.CanNotMatch.01.Name.
constexpr int64_t StepLength = 5 * 60'000; // milliseconds

// What one step brings.
constexpr int32_t ActionPointGain = 5;
constexpr int32_t EnergyGain = 5;
constexpr int32_t StaminaGain = 10;

// How many action points everybody can hold while the tables have no ranks.
constexpr int32_t MaxWithoutRanks = 100;

int32_t Recovered(int32_t points, int32_t most, int64_t gain)
{
    return static_cast<int32_t>(std::max<int64_t>(points, std::min<int64_t>(most, points + gain)));
}

int32_t MaxStamina(const Call& call)
{
    return IntSetting(call.tables, ConfigType::FighterFatigueMax, 100);
}

int32_t MaxReserve(const Call& call)
{
    return IntSetting(call.tables, ConfigType::FighterExtraFatigueMax, 200);
}

int32_t MaxEnergy(Call& call)
{
    int32_t most = 0;
    for (const auto& row : call.tables.Rows<ControllerEnergyProto>("ControllerEnergyTable"))
        if (row.controllerCountCondition <= std::ssize(call.account.controllers))
            most = std::max(most, row.applyMaxEnergy);
    return most;
}

FighterStamina& StaminaOf(Call& call, int32_t fighter)
{
    std::vector<FighterStamina>& stamina = call.account.stamina;
    const auto found = std::ranges::find(stamina, fighter, &FighterStamina::fighter);
    return found != stamina.end() ? *found : stamina.emplace_back(fighter, MaxStamina(call));
}
} // namespace points

int32_t LevelOf(ServerTables& tables, int32_t exp)
{
    int32_t level = 1;
    for (const auto& row : tables.Rows<points::AccountLevelingProto>("AccountLevelingTable")) {
        level = row.accountLevel;
        if (row.expAccumulate > exp)
            break;
    }
    return level;
}

int32_t ReportedExp(ServerTables& tables, int32_t exp)
{
    const auto& levels = tables.Rows<points::AccountLevelingProto>("AccountLevelingTable");
    return levels.empty() ? exp : std::min(exp, levels.back().expAccumulate);
}

int32_t MaxActionPoints(ServerTables& tables, int32_t level)
{
    // A level without a rank has the points of the next lower one, or else of the lowest. The rows may have any order.
    auto ranks = tables.Rows<points::RankProto>("RankTable");
    if (ranks.empty())
        return points::MaxWithoutRanks;
    std::ranges::sort(ranks, {}, &points::RankProto::rank);
    const auto above = std::ranges::upper_bound(ranks, level, {}, &points::RankProto::rank);
    return above == ranks.begin() ? above->maxAP : std::prev(above)->maxAP;
}

void RecoverPoints(Call& call)
{
    using namespace points;
    Account& account = call.account;
    api::AccountMoney& money = account.money;

    // A clock that was set back brings nothing, but recovery goes on from there.
    const int64_t step = call.now / StepLength;
    const int64_t steps = std::max<int64_t>(0, step - std::exchange(account.recoveryStep, step));
    money.actionPointMax = MaxActionPoints(call.tables, LevelOf(call.tables, account.exp));
    money.energyMax = MaxEnergy(call);
    money.fatigueMax = IntSetting(call.tables, ConfigType::AccountFatigueMax, 300);
    money.actionPoint = Recovered(money.actionPoint, money.actionPointMax, steps * ActionPointGain);
    money.energy = Recovered(money.energy, money.energyMax, steps * EnergyGain);
    money.fatigue = Recovered(money.fatigue, money.fatigueMax, steps * StaminaGain);
    const int32_t mostStamina = MaxStamina(call) + MaxReserve(call);
    for (const auto& fighter : call.tables.Rows<CharacterProto>("CharacterTable")) {
        int32_t& stamina = StaminaOf(call, fighter.index()).points;
        stamina = Recovered(stamina, mostStamina, steps * StaminaGain);
    }
    money.actionPointUpdateTime = money.energyUpdateTime = money.fatigueUpdateTime = (step + 1) * StepLength;
}

void SetUpPoints(Call& call)
{
    call.account.recoveryStep = 0;
    RecoverPoints(call);
    for (FighterStamina& fighter : call.account.stamina)
        fighter.points = points::MaxStamina(call);
}

void GivePlentyOfPoints(Call& call)
{
    constexpr int32_t Plenty = 10'000;
    call.account.money.actionPoint = Plenty;
    for (FighterStamina& fighter : call.account.stamina)
        fighter.points = Plenty;
}

void TireFighters(Call& call, const std::vector<int32_t>& fighters, int32_t cost)
{
    int32_t& reserve = call.account.money.fatigue;
    for (const int32_t fighter : fighters) {
        int32_t& stamina = points::StaminaOf(call, fighter).points;
        const int32_t lack = std::max(0, cost - stamina);
        stamina = std::max(0, stamina - cost);
        if (HasPassBenefit(call))
            reserve = std::max(0, reserve - lack);
    }
}

std::vector<FighterFatigueInfo> ReportStamina(const Call& call)
{
    const int32_t most = points::MaxStamina(call);
    std::vector<FighterFatigueInfo> fighters;
    for (const FighterStamina& each : call.account.stamina) {
        const int32_t point = std::min(each.points, most);
        fighters.push_back({.characterIndex = each.fighter,
                            .point = point,
                            .restPoint = each.points - point,
                            .pointUpdateTime = call.account.money.fatigueUpdateTime});
    }
    return fighters;
}
} // namespace servers
