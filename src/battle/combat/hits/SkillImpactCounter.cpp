#include "battle/combat/hits/SkillImpactCounter.h"

#include "battle/combat/ToolsBattle.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/hits/SkillImpactCatch.h"
#include "battle/combat/hits/SkillImpactSimple.h"
#include "battle/combat/projectiles/Projectile.h"
#include "battle/combat/skills/Skill.h"
#include "battle/skillfx/linked/SkillLink.h"
#include "core/ids/battle.h"
#include "core/math/FloatCompare.h"
#include "core/scene/ToolsModels.h"
#include "engine/physics/Physics.h"

REGISTER(SkillImpactCounter);

// Tells whether the volume is what its layer says, and so can be countered.
static bool IsCounterable(const SkillImpactInfo& volume, const Transform& colliderTransform)
{
    const std::string_view layer = LayerName(volume.object->layer);
    if (layer == StringDefine::Layer_Projectile)
        return colliderTransform.object->FindAbove<Projectile>();
    if (layer == StringDefine::Layer_SkillImpactCatch)
        return dynamic_cast<const SkillImpactCatch*>(&volume);
    return layer == StringDefine::Layer_SkillImpactInfo;
}

void SkillImpactCounter::Initialize(float animationFrame)
{
    SkillEffectLinkedSkill::Initialize(animationFrame);
    if (!m_checkImpact)
        m_checkImpact = object->FindBelow<SkillImpactSimple>(Which::All);

    // A volume that is made during the fight would miss that the fighter's volumes are switched off.
    if (m_checkImpact)
        m_checkImpact->thisCollider();
}

void SkillImpactCounter::StartEffect()
{
    SetHitDirty(false);
    CalculateLocalOffset();
    thisCollider();
    SendChangeCounterSkillButton(1);
}

void SkillImpactCounter::EndEffect()
{
    SkillImpactInfo::EndEffect();
    SendChangeCounterSkillButton(0);
}

bool SkillImpactCounter::IsOpen() const
{
    return IsRunning() && FloatCompare::GreaterOrEqualTo(m_timeline.previousTime, StartNormalizedTime());
}

void SkillImpactCounter::SendChangeCounterSkillButton(float normalizedTime)
{
    SkillLink::Tell(*this, TelegramMessage::UI::UIChange_LinkSkillProgress, normalizedTime);
}

bool SkillImpactCounter::ProcessImpact(Transform* colliderTransform)
{
    const SkillImpactInfo* volume = Ombrine::Tools::FindInParents<SkillImpactInfo>(colliderTransform);
    if (!volume || !ContainsTargetLayer(volume->object->layer))
        return false;
    Actor* attacker = volume->Owner();
    const bool isCountered = IsCounterable(*volume, *colliderTransform) && ProcessHit(attacker);
    if (m_isCheckProjectileCollision)
        CheckProjectileCollision(colliderTransform);
    if (!isCountered)
        return false;

    if (attacker->battle)
        attacker->battle->CancelCurrentSkill();
    CastingLinkedSkill(Owner(), GetSkill(), GetLinkedSkill(Owner(), GetSkill()));
    return true;
}

bool SkillImpactCounter::ProcessHit(Actor* target)
{
    if (!target || CheckAlliedUserInfo(target) || (Owner() && Owner()->IsAllied(target)))
        return false;
    if (!GetSkill() || GetSkill()->CheckDominantSkill(target) == DominantSkillType::Down)
        return false;
    if (!m_checkImpact)
        return true;
    m_checkImpact->thisCollider();
    return Ombrine::Tools::CheckImpactRange(target, m_checkImpact);
}

// --- Nothing calls these yet ---

// A chain that leads back into itself ends before the skill that it would repeat.
static Skill* LastStepOfCombo(Skill* skill)
{
    FixedList<Skill*, 64> path;
    while (skill && skill->m_linkedSkill && path.push_back(skill) && !path.Contains(skill->m_linkedSkill.Get()))
        skill = skill->m_linkedSkill;
    return skill;
}

bool SkillImpactCounter::CastingCancelSkill()
{
    if (!m_isUseCancelSkill)
        return false;
    m_state.catchedDirty = true;
    Battle* battle = Owner() ? Owner()->battle : nullptr;
    if (!battle || !GetSkill())
        return true;

    if (m_cancelSkillState != AnimationState::MAX) {
        GetSkill()->CancelSkill(false, false);
        battle->CastingSkill(m_cancelSkillState, false);
        return true;
    }
    Skill* lastStep = LastStepOfCombo(battle->GetSkill(AnimationState::Combo));
    if (lastStep && !battle->GetSkill(AnimationState::MAX)) {
        GetSkill()->CancelSkill(false, false);
        battle->CastingSkill(lastStep, false);
    }
    return true;
}
