/*
 * Keeps a stock of rolls and a timer that Update advances only while recovery is due.
 */
#include "unused/battle/RollLimit.h"

#include "core/math/FloatCompare.h"
#include "core/time/Time.h"

void RollLimit::Initialize(eRecoveryType recoveryType, int32_t countMax, float recoveryTime)
{
    m_recoveryType = recoveryType;
    m_rollLimitCountMax = countMax;
    m_rollLimitCount = countMax;
    m_rollLimitRecoveryTime = recoveryTime;
    m_rollLimitRecoveryCurrentTime = 0;
}

bool RollLimit::IsRecovering() const
{
    // With a maximum of 3, All waits until the count is 0 and then restores 3 at once, while Each
    // starts at 2 and restores one at a time.
    if (m_recoveryType == eRecoveryType::All)
        return m_rollLimitCount <= 0;
    return m_recoveryType == eRecoveryType::Each && m_rollLimitCount < m_rollLimitCountMax;
}

void RollLimit::Update()
{
    if (!IsRecovering())
        return;
    // Tested before this frame's time is added, so a roll returns on a later update than the one
    // that passes the limit.
    if (FloatCompare::LessThan(m_rollLimitRecoveryTime, m_rollLimitRecoveryCurrentTime)) {
        m_rollLimitCount = m_recoveryType == eRecoveryType::All ? m_rollLimitCountMax : m_rollLimitCount + 1;
        m_rollLimitRecoveryCurrentTime = 0;
    }
    m_rollLimitRecoveryCurrentTime += Time::deltaTime();
}

void RollLimit::UseRoll()
{
    if (m_rollLimitCount > 0)
        --m_rollLimitCount;
}

float RollLimit::RollRecoveryRatio() const
{
    // Avoids dividing by a recovery time of zero.
    if (!FloatCompare::GreaterThan(m_rollLimitRecoveryTime, 0))
        return 0;
    return m_rollLimitRecoveryCurrentTime / m_rollLimitRecoveryTime;
}
