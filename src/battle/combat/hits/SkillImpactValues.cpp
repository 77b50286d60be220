// A hit volume's periodic clock, and the values that others read from it.
#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/actor/Actor.h"
#include "battle/skillfx/director/SkillEffectPatchData.h"
#include "core/ids/battle.h"
#include "core/math/FloatCompare.h"
#include "core/math/ToolsSpace.h"
#include "core/time/Time.h"
#include "data/tables/fighters/SkillProto.h"
#include "engine/math/Random.h"

static Vec3 TurnedByOwner(const SkillImpactInfo& impact, Vec3 direction)
{
    return impact.Owner() ? impact.Owner()->TransformDirection(direction) : direction;
}

bool SkillImpactInfo::IsPeriodicPause() const
{
    return FloatCompare::LessOrEqualTo(Time::deltaTime(), 0) && !IgnorePeridicPause;
}

bool SkillImpactInfo::IsEnd() const
{
    return m_state.totalRepeateCount != -1 && m_state.currRepeatCount >= m_state.totalRepeateCount;
}

bool SkillImpactInfo::UpdatePeriodicImpact(Vec3 position)
{
    const bool isOver = m_endProcessDurationTime && FloatCompare::LessOrEqualTo(m_fDurationTime, m_state.deltaTime);
    const bool hasPhases =
        FloatCompare::GreaterThan(m_fDurationTime, 0) || FloatCompare::GreaterThan(m_fIntervalTime, 0);
    if (isOver || !hasPhases || IsPeriodicPause() || IsEnd())
        return false;

    const float dt = IgnorePeridicPause ? Time::unscaledDeltaTime() : Time::deltaTime();
    m_state.deltaTime += dt;
    m_state.deltaIntervalTime += dt;
    if (FloatCompare::LessOrEqualTo(m_state.deltaIntervalTime, 0))
        return false;

    bool isWorking = m_state.cachedWorking;
    float phaseTime = m_state.deltaIntervalTime;
    bool hasHit = false;
    for (int32_t tests = WalkPhases(isWorking, phaseTime); tests > 0 && !IsEnd(); --tests) {
        // After one hit, each further test of this frame counts as a repeat too.
        hasHit |= BaseCheckImpact(position);
        if (!hasHit)
            continue;
        ++m_state.currRepeatCount;
        if (!m_isKeepDurationAtHit) {
            isWorking = false;
            phaseTime = 0;
        }
    }
    SaveState(isWorking, phaseTime);
    return hasHit;
}

int32_t SkillImpactInfo::WalkPhases(bool& isWorking, float& phaseTime)
{
    int32_t tests = 0;
    float timeAtLastCycle = std::numeric_limits<float>::infinity();
    for (int32_t phases = 0;; ++phases) {
        // With a negative phase length a whole cycle may not shorten the clock, and the walk would never end.
        if (phases % 2 == 0 && !(phaseTime < std::exchange(timeAtLastCycle, phaseTime)))
            return tests;

        if (isWorking && (!m_isKeepDurationAtHit || m_state.durationRepeatCount >= m_state.currRepeatCount))
            ++tests;
        const float excess = phaseTime - (isWorking ? m_fDurationTime : m_fIntervalTime);
        if (FloatCompare::LessOrEqualTo(excess, 0))
            return tests;

        phaseTime = excess;
        isWorking = !isWorking;
        if (isWorking && m_isKeepDurationAtHit) {
            ++m_state.durationRepeatCount;
            if (m_isResetCollidedList)
                ResetCollidedList();
        }
    }
}

void SkillImpactInfo::SaveState(bool isWorking, float phaseTime)
{
    const bool hasBegunWork = isWorking && !m_state.cachedWorking;
    if (m_isResetCollidedList && (!m_isKeepDurationAtHit || hasBegunWork))
        ResetCollidedList();
    m_state.isHited = false;
    m_state.deltaIntervalTime = phaseTime;
    m_state.cachedWorking = isWorking;
}

bool SkillImpactInfo::IsHitDelayTypeAnimation() const
{
    return m_hitDelayType == DelayType::CharacterAnimation || m_hitDelayType == DelayType::CharacterAnimationGraph;
}

bool SkillImpactInfo::IsAttackerHitDelayAnimaionAvailable() const
{
    return m_hitDelayType == DelayType::CharacterAnimation && FloatCompare::GreaterThan(m_hitDelayTimeAttacker, 0);
}

bool SkillImpactInfo::IsDefenderHitDelayAnimaionAvailable() const
{
    return m_hitDelayType == DelayType::CharacterAnimation && FloatCompare::GreaterThan(m_hitDelayTimeDefencer, 0);
}

bool SkillImpactInfo::IsAttackerHitDelayAnimaionGraphAvailable() const
{
    return m_hitDelayType == DelayType::CharacterAnimationGraph && m_attackerHitDelayList.size() > 1;
}

bool SkillImpactInfo::IsDefenderHitDelayAnimaionGraphAvailable() const
{
    return m_hitDelayType == DelayType::CharacterAnimationGraph && m_defenderHitDelayList.size() > 1;
}

bool SkillImpactInfo::CheckHitDelayCondition(Actor* actor, std::span<const CheckConditionType> conditions, bool useHp,
                                             float hpRatio)
{
    if (!actor)
        return false;
    const auto holds = [actor](CheckConditionType condition) {
        switch (condition) {
        case CheckConditionType::Airborne: return actor->IsAirborne() || actor->IsBouncing();
        case CheckConditionType::Standing: return actor->IsStanding();
        case CheckConditionType::Down: return actor->IsDown();
        }
        return false;
    };
    if (!conditions.empty() && std::ranges::none_of(conditions, holds))
        return false;
    return !useHp || actor->normalizedHp() <= Fixed64(hpRatio);
}

bool SkillImpactInfo::CheckAttackerHitDelayCondition(Actor* actor) const
{
    return CheckHitDelayCondition(actor, m_hitDelayStateAttacker, m_hitDelayUseHpAttacker, m_hitDelayHpAttacker);
}

bool SkillImpactInfo::CheckDefenderHitDelayCondition(Actor* actor) const
{
    return CheckHitDelayCondition(actor, m_hitDelayStateDefencer, m_hitDelayUseHpDefencer, m_hitDelayHpDefencer);
}

Fixed64 SkillImpactInfo::DamageRatio() const
{
    const Skill* skill = GetSkill();
    if (!skill || !m_damageSplit || !(m_damageRatio > 0))
        return 0;
    const float total = skill->ImpactTotalRatio();
    return total > 0 ? DivideOr(m_damageRatio, total, 0) : Fixed64::Zero;
}

float SkillImpactInfo::radius() const
{
    if (IsBox(m_type))
        return m_boxSize.x * 0.5f;
    return IsSphere(m_type) ? m_radius : 0;
}

Vec3 SkillImpactInfo::pivot() const
{
    const Actor* owner = Owner();
    const Vec3 offset = Scale(m_state.calcLocalOffset, owner ? owner->transform->WorldScale() : Vec3{1, 1, 1});
    if (IsCollisionCheckAtImpactPosition || !owner)
        return transform->Position() + Ombrine::Tools::TransformDirection(transform, offset);
    return owner->position() + owner->TransformDirection(offset);
}

Vec3 SkillImpactInfo::localEffectOffset() const
{
    return m_isUseEffectOffset ? TurnedByOwner(*this, m_localEffectOffset) : Vec3{};
}

Vec3 SkillImpactInfo::GuardCrashEffectOffset() const
{
    return TurnedByOwner(*this, m_guardCrashEffectOffset);
}

Vec3 SkillImpactInfo::randomEffectOffset() const
{
    if (!m_isUseEffectRandomOffset)
        return {};
    const Vec3 reach = (IsBox(m_type) ? m_boxSize : Vec3{0, m_radius, m_radius}) * m_randomEffectRatio;
    const float y = Random::Show.Range(-reach.y, reach.y);
    const float z = Random::Show.Range(-reach.z, reach.z);
    return TurnedByOwner(*this, {0, y, z});
}

SceneObject* SkillImpactInfo::GetHitEffectObject() const
{
    const bool facesLeft = Owner() && Owner()->currentDir() == Movement_Direction::Left;
    return facesLeft && m_inverseHitEffect ? m_inverseHitEffect : m_hitEffect;
}

bool SkillImpactInfo::ThisTimePlaySound() const
{
    if (m_soundMute)
        return false;
    if (!IsPeriodicImpact() || m_soundIntervalCount <= 0)
        return true;
    return m_state.currRepeatCount % (int64_t{m_soundIntervalCount} + 1) == 0;
}

void SkillImpactInfo::SetTableData()
{
    if (const Skill* skill = GetSkill(); skill && skill->skillData())
        SkillImpactOverrideData::FromTable(*skill->skillData()).Apply(this);
}

void SkillImpactInfo::SkillEffectPatchExport(SkillEffectPatchData& data) const
{
    SkillEffectBase::SkillEffectPatchExport(data);
    data.AddColumn("checkProjectileCollision", int32_t{m_isCheckProjectileCollision});
    data.AddColumn("targetLayer", m_targetLayer);
    data.AddColumn("impactType", static_cast<int32_t>(m_type));
    data.AddColumn("radius", m_radius);
    data.AddColumn("boxSize", m_boxSize);
    data.AddColumn("localOffset", m_localOffset);
    data.AddColumn("damageSplit", int32_t{m_damageSplit});
    data.AddColumn("damageRatio", m_damageRatio);
    data.AddColumn("breakSuperArmor", 0);
    data.AddColumn("breakDefense", int32_t{m_isBreakDefense});
    data.AddColumn("necessary", int32_t{m_isNecessary});
    data.AddColumn("availableDownAttack", int32_t{m_isAvailableDownAttack});
    data.AddColumn("blockDodge", int32_t{m_isBlockDodge});
}

SkillImpactOverrideData SkillImpactOverrideData::FromTable(const ISkillData& row)
{
    return {.OverrideEmergenyRoll = row.emergencyRoll >= 0,
            .EmergenyRoll = row.emergencyRoll == 1,
            .OverrideGuardCrash = row.guardCrash >= 0,
            .GuardCrash = row.guardCrash == 1,
            .OverrideProjectileCollision = row.projectileCollision >= 0,
            .ProjectileCollision = row.projectileCollision == 1};
}

void SkillImpactOverrideData::Apply(SkillImpactInfo* impact) const
{
    if (!impact)
        return;
    if (OverrideEmergenyRoll)
        impact->m_isBlockDodge = EmergenyRoll;
    if (OverrideGuardCrash)
        impact->m_isBreakDefense = GuardCrash;
    if (OverrideProjectileCollision)
        impact->m_isCheckProjectileCollision = ProjectileCollision;
}

// --- Nothing calls these yet ---

int32_t SkillImpactInfo::skillTableIndexStringHash() const
{
    return GetSkill() ? GetSkill()->m_tableIndexStringHash : 0;
}
