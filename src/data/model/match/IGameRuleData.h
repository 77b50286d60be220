#pragma once
#include "core/math/Fixed64.h"

#include <string>

// What the battle asks about the kind of match that is being played.
class IGameRuleData {
public:
    virtual ~IGameRuleData() = default;

    virtual const std::string& ModeName() const = 0;

    // The number of round wins that decide the match. The server counts them: here this only limits how far the order
    // of the fighters is followed.
    virtual int32_t GameEndWinCount() const = 0;

    // Without effect: the server announces extra rounds.
    virtual bool HasExtraRound() const = 0;

    // Tells whether the winner of a round moves on to the next fighter too.
    virtual bool IsChangeFighterAtNextRound() const = 0;

    // The length of a round in seconds.
    virtual int32_t PlayTime() const = 0;

    // The fraction of their hit points with which the fighters start an extra round.
    virtual Fixed64 ExtraRoundHpRatio() const = 0;

    virtual bool IsNextRoundGuardPointReset() const = 0;
    virtual bool IsNextRoundSkillCoolTimeReset() const = 0;
    virtual bool IsNextRoundRollCoolTimeReset() const = 0;
    virtual bool UseSkillMaxMode() const = 0;

    // The fraction of its rage points that a fighter takes into the next round.
    virtual float NextRoundRagePointRatio() const = 0;

    // The fraction of its maximum hit points that the winner of a round regains.
    virtual Fixed64 NextRoundChargeHpRatio() const = 0;
};
