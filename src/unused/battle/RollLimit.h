#pragma once
#include "battle/Fwd.h"
#include "core/ids/battle.h"

// Counts the rolls that a fighter has left, and gives them back over time.
class RollLimit {
public:
    using eRecoveryType = ids::RollLimit_eRecoveryType;

    // A maximum below 1 means no limit. The time is in seconds.
    void Initialize(eRecoveryType recoveryType, int32_t countMax, float recoveryTime);

    void Update();
    void UseRoll();

    bool IsEnableRoll() const { return m_rollLimitCount >= 1 || m_rollLimitCountMax < 1; }

    float RollRecoveryRatio() const;

private:
    bool IsRecovering() const;

    eRecoveryType m_recoveryType = eRecoveryType::None;
    int32_t m_rollLimitCountMax = 0;
    int32_t m_rollLimitCount = 0;
    float m_rollLimitRecoveryCurrentTime = 0;
    float m_rollLimitRecoveryTime = 0;
};
