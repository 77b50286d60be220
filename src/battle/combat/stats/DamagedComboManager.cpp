#include "battle/combat/stats/DamagedComboManager.h"

#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/skills/Skill.h"
#include "core/math/FloatCompare.h"

void DamagedComboManager::Initialize(float value, float maxValue, int32_t minComboCount)
{
    m_value = value;
    m_maxValue = maxValue;
    m_minComboCount = std::max(minComboCount, 1);
    ResetCombo();
}

void DamagedComboManager::AddCombo(const SkillImpactInfo& impact)
{
    if (CheckSkillCondition(impact))
        ++m_state.comboCount;
}

// Tells whether the hit starts a new move, and remembers that move. All hits of one move count once, but each step of
// the basic combo is a move of its own.
bool DamagedComboManager::CheckSkillCondition(const SkillImpactInfo& impact)
{
    Skill* skill = impact.GetSkill();
    if (!skill || impact.IsHitDirty() || skill->isHited() || !skill->ExistImpactOrProjectile())
        return false;
    Skill* move = skill->m_isCombo ? skill : skill->RootSkill();
    if (m_state.lastSkill == move)
        return false;
    m_state.lastSkill = move;
    return true;
}

// Each move from the threshold on takes off another step. A negative step is a bonus. The bound applies only when it
// has the same sign as the step.
Fixed64 DamagedComboManager::GetDamageRatio() const
{
    if (m_state.comboCount < m_minComboCount)
        return 1;
    const Fixed64 reduction = m_value * (m_state.comboCount - m_minComboCount + 1);
    const float reduced = float(reduction);
    const float bound = float(m_maxValue);
    const bool isBonus = FloatCompare::LessThan(reduced, 0);
    if (isBonus && FloatCompare::LessThan(bound, 0))
        return 1 - Fixed64(std::max(reduced, bound));
    if (!isBonus && FloatCompare::GreaterThan(bound, 0))
        return 1 - Fixed64(std::min(reduced, bound));
    return 1 - reduction;
}
