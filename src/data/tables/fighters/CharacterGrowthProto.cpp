#include "data/tables/fighters/CharacterGrowthProto.h"

#include "core/ids/fighters.h"

namespace TAV::Table::Protocol {
Fixed64 CharacterGrowthProto::GetBaseStats(BattleStat stat) const
{
    switch (stat) {
    case BattleStat::MaxHPV: return hp;
    case BattleStat::AttackV: return atk;
    case BattleStat::DefenceV: return def;
    case BattleStat::CriRateV: return Fixed64(criRate) * 0.0001f;
    case BattleStat::CriDmgRateV: return Fixed64(criDmgRate) * 0.001f;
    case BattleStat::GuardPenV: return guardPen;
    case BattleStat::GuardDefV: return guardDef;
    case BattleStat::AttackBalance: return atkMin;
    case BattleStat::AttackBalanceMax: return atkMax;
    default: return Fixed64::Zero;
    }
}
} // namespace TAV::Table::Protocol
