#include "battle/entities/traits/CharacterOnHitBase.h"

#include "app/settings/OptionManager.h"
#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/movement/Movement.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/visuals/ShownEffects.h"
#include "core/ids/battle.h"
#include "core/ids/scenes.h"
#include "core/ids/settings.h"
#include "core/presentation/camera/GameCameras.h"
#include "core/scene/EngineExts.h"
#include "engine/physics/Physics.h"
#include "lobby/fighters/PreviewSceneRoot.h"

Camera* CharacterOnHitBase::GetCurrentCamera()
{
    if (GameCameras::current)
        return GameCameras::current;
    return PreviewSceneRoot::Current ? PreviewSceneRoot::Current->m_previewCamera.Get() : nullptr;
}

// Returns a pooled copy that is switched off, or null when there is nothing to show.
static SceneObject* TakeSpark(SceneObject* effect)
{
    return OptionManager::Instance()->GetBool(SettingType::Particle) ? ShownEffects::Show(effect, false) : nullptr;
}

// Returns the point just outside a sphere, on the camera's side as seen from `origin`, so that no body hides a spark.
static Vec3 InFrontOf(Vec3 center, float radius, Vec3 origin)
{
    const Camera* camera = CharacterOnHitBase::GetCurrentCamera();
    if (!camera)
        return center;
    return center + Normalize(camera->transform->Position() - origin) * radius * 1.1f;
}

static void ShowSpark(SceneObject& spark, Vec3 position)
{
    spark.transform->SetPosition(position);
    spark.SetActive(true);
}

// The sparks of finishes and ultimates go on the layer that their cameras draw.
static void SetSparkLayer(SceneObject& spark, bool isSpecialSkill)
{
    spark.SetLayerBelow(static_cast<int32_t>(isSpecialSkill ? GameDefine_Layer::Event : GameDefine_Layer::Effect));
}

void CharacterOnHitBase::PlayHitEffect(SkillImpactInfo* impactInfo)
{
    constexpr int32_t alwaysPasses = 8;
    SceneObject* spark = TakeSpark(impactInfo->GetHitEffectObject());
    if (!spark)
        return;
    const Vec3 center = impactInfo->thisCollider()->WorldBounds().center;
    const Vec3 front = InFrontOf(center, impactInfo->radius(), impactInfo->transform->Position());
    EngineExts::SetZTest(spark, alwaysPasses);
    ShowSpark(*spark, front + impactInfo->localEffectOffset() + impactInfo->randomEffectOffset());
    const Skill* skill = impactInfo->GetSkill();
    SetSparkLayer(*spark, skill && (skill->IsFinishSkill() || skill->IsUltimateSkill()));
}

void CharacterOnHitBase::PlayHitEffect(Vec3 targetPos, float targetBoundRadius, SceneObject* effect)
{
    if (SceneObject* spark = TakeSpark(effect))
        ShowSpark(*spark, InFrontOf(targetPos, targetBoundRadius, targetPos));
}

void CharacterOnHitBase::PlayHitEffect(Actor*, Vec3 targetPos, float targetBoundRadius, SceneObject* effect,
                                       Vec3 localOffset, Vec3 randomOffset, AnimationState skillstate)
{
    SceneObject* spark = TakeSpark(effect);
    if (!spark)
        return;
    ShowSpark(*spark, InFrontOf(targetPos, targetBoundRadius, targetPos) + localOffset + randomOffset);
    const auto isAmong = [=](AnimationState first, AnimationState last) {
        return skillstate >= first && skillstate <= last;
    };
    SetSparkLayer(*spark, isAmong(AnimationState::FinishSkill01, AnimationState::UltimateSkill) ||
                              isAmong(AnimationState::FinishSkill03, AnimationState::UltimateSkill09));
}

void CharacterOnHitBase::SetForce(Actor*, Actor* target, Vec3 force)
{
    if (!target->movement || target->HasCondition(ActorConditions::Catched))
        return;
    target->movement->SetUseGravityWeight(true);
    target->movement->SetForce(force);
}

void CharacterOnHitBase::ApplyHitDelay(Actor* attacker, SkillImpactInfo* impact)
{
    if (!impact->IsHitDelayTypeAnimation() || !dynamic_cast<Character*>(attacker) ||
        !impact->CheckAttackerHitDelayCondition(attacker))
        return;
    if (impact->IsAttackerHitDelayAnimaionAvailable())
        attacker->HitDelayAnimation(impact->m_hitDelayTimeAttacker, impact->m_hitDelayValueAttacker, false, true);
    else if (impact->IsAttackerHitDelayAnimaionGraphAvailable())
        attacker->HitDelayAnimationGraph(impact->m_attackerHitDelayList, false, true, 1);
}

void CharacterOnHitBase::AddCombo(Actor* target, int32_t)
{
    if (auto* fighter = dynamic_cast<Character*>(target))
        fighter->ProcessCombo();
}

void CharacterOnHitBase::CallDamage(Actor* target, Actor* attacker, SkillImpactInfo* impact, Fixed64 damage,
                                    bool isCritical, bool isGuard)
{
    if (target && target->onDamage)
        target->onDamage(attacker, impact, damage, isCritical, isGuard);
}
