#pragma once
#include "core/ids.h"
#include "core/math/Fixed64.h"

// A fighter's numbers for the fight, in two layers: the base from its growth row, and what bonuses and abilities
// append.
class IBattleStatsData {
public:
    virtual ~IBattleStatsData() = default;

    // The value that the fight uses: both layers combined, as BattleStatsCalculator::Get does it.
    Fixed64 Item(BattleStat stat) const;

    Fixed64 operator[](BattleStat stat) const { return Item(stat); }

    virtual void Clear() = 0;

    void Reset() { Clear(); }

    virtual void SetBase(BattleStat stat, Fixed64 value) = 0;
    virtual Fixed64 GetBase(BattleStat stat) const = 0;
    virtual void SetAppend(BattleStat stat, Fixed64 value) = 0;
    virtual Fixed64 GetAppend(BattleStat stat) const = 0;

    // Adds this append layer to that of `destination`.
    virtual void Merge(IBattleStatsData& destination) const = 0;

    virtual bool BaseStatContainKey(BattleStat stat) const = 0;
    virtual bool AppendStatContainKey(BattleStat stat) const = 0;
};
