#include "battle/skillfx/projectile/SkillEffectFireProjectile.h"

#include "battle/combat/hits/SkillImpactSimple.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/projectiles/Projectile.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/actor/ModelPreset.h"
#include "battle/entities/traits/Traits.h"
#include "core/ids/battle.h"
#include "core/math/FloatCompare.h"
#include "core/pool/ObjectPoolManager.h"
#include "core/scene/ToolsModels.h"
#include "core/text/StringDefine.h"
#include "engine/graphics/Material.h"

REGISTER(SkillEffectFireProjectile);

void SkillEffectFireProjectile::Initialize(float animationFrame)
{
    SkillEffectProjectile::Initialize(animationFrame);
    SetRoot(Owner());
    if (m_isUseAttach)
        SetCheckImpact();
}

void SkillEffectFireProjectile::Release()
{
    SkillEffectProjectile::Release();
    ObjectPoolManager::Remove(m_invertProjectileTemplate);
}

void SkillEffectFireProjectile::SetRoot(Actor* actor)
{
    m_projectileRoot = GetTargetByName(m_projectileRootName, actor);
}

void SkillEffectFireProjectile::SetCheckImpact()
{
    const bool isBox = SkillImpactInfo::IsBox(m_checkRangeType);
    CheckImpact = nullptr;
    if (FloatCompare::LessOrEqualTo(isBox ? SquaredLength(m_checkRangeBoxSize) : m_checkRangeRadius, 0))
        return;
    CheckImpact = object->GetOrAdd<SkillImpactSimple>();
    CheckImpact->IsIgnoreSkillEffectBase = true; // or the skill would hit with the range
    CheckImpact->m_fStartFrame = m_fStartFrame;  // the skill takes its earliest volume for its first hit
    CheckImpact->SetOwner(Owner());
    CheckImpact->m_type = m_checkRangeType;
    CheckImpact->m_localOffset = m_checkRangeLocalOffset;
    CheckImpact->m_radius = isBox ? 0 : m_checkRangeRadius;
    CheckImpact->m_boxSize = isBox ? m_checkRangeBoxSize : Vec3{};
    CheckImpact->thisCollider(); // now, so that it is switched on and off with the fighter's other volumes
}

SkillEffectFireProjectile::Shot SkillEffectFireProjectile::GetShot() const
{
    return m_otherShot.value_or(Shot{m_projectileTemplate, m_invertProjectileTemplate, m_projectileDir,
                                     m_projectileSpeed, m_isRotateProjectile});
}

void SkillEffectFireProjectile::StartFire(const Shot& shot, Vec3 from)
{
    m_otherShot = shot;
    FirePosition = from;
    StartFire();
    m_otherShot.reset();
    FirePosition = {};
}

void SkillEffectFireProjectile::StartEffect()
{
    StartFire();
}

void SkillEffectFireProjectile::UpdateEffect()
{
    if (IsRepeatDue(m_fireProjectileCount, m_fireProjectileInterval))
        StartFire();
}

void SkillEffectFireProjectile::StartFire(bool destroyProjectile, Vec3 targetPos, Quat rotation,
                                          Movement_Direction direction)
{
    if (direction == Movement_Direction::None)
        direction = Owner() ? Owner()->currentDir() : Movement_Direction::Right;
    const Shot shot = GetShot();
    const bool isInverted = direction == Movement_Direction::Left && shot.invertProjectileTemplate;
    Projectile* projectile = TakeProjectile(isInverted ? shot.invertProjectileTemplate : shot.projectileTemplate, true);
    if (!destroyProjectile)
        HandOverFreeze();
    if (!projectile)
        return;

    projectile->InitFire(this, destroyProjectile, targetPos, rotation);
    ApplyMaterials(*projectile);
    const bool isAttached = projectile->ApplyAttach();
    if (m_isUseAttach && !isAttached && !m_attachCheckTarget)
        return projectile->ReturnToPool();

    projectile->Fire(this, destroyProjectile, targetPos, rotation);
    if (isAttached) {
        Transform* place = projectile->transform;
        place->SetLocalPosition({});
        place->SetPosition(place->Position() + place->VectorToWorld(m_localOffset));
    }
    AddProjectile(projectile);
}

// The opponent stands frozen while a special move winds up, and must be able to react to its projectile.
void SkillEffectFireProjectile::HandOverFreeze() const
{
    const Skill* skill = Owner() ? Owner()->currentSkill() : nullptr;
    Actor* target = skill && skill->isCasting() ? Owner()->Target() : nullptr;
    if (!target || !target->HasCondition(ActorConditions::Freeze))
        return;
    for (IOnFreezeState* trait : target->traits().WithInterface<IOnFreezeState>()) {
        if (skill->IsUltimateSkill())
            trait->TransitionFreeze(target);
        else if (skill->IsFinishSkill())
            trait->ReleaseFreeze(target);
    }
}

void SkillEffectFireProjectile::ApplyMaterials(Projectile& projectile)
{
    if (Material* shadow = InGameManager::Instance()->FindMaterial(StringDefine::CharacterMeshShadow))
        Ombrine::Tools::SetShadowMaterial(projectile.object, shadow);
    if (ModelPreset* preset = m_isOwnerApplyMaterial ? projectile.Owner()->GetModelPreset() : nullptr)
        preset->SetMaterial(projectile.transform);
}
