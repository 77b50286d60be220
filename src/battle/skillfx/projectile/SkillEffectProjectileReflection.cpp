#include "battle/skillfx/projectile/SkillEffectProjectileReflection.h"

#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/projectiles/Projectile.h"
#include "battle/combat/projectiles/ProjectileManager.h"
#include "battle/combat/projectiles/ProjectileMovement.h"
#include "battle/combat/skills/Skill.h"
#include "core/ids/battle.h"
#include "core/text/StringDefine.h"

REGISTER(SkillEffectProjectileReflection);

void SkillEffectProjectileReflection::Initialize(float animationFrame)
{
    SkillEffectBase::Initialize(animationFrame);
    m_projectileLayers = LayersOf({StringDefine::Layer_Effect, StringDefine::Layer_Projectile});
    m_overlaps.reserve(32);
    if (SkillImpactInfo::IsBox(m_type))
        thisCollider(); // no step of the fight has to add it then
    m_FireProjectile = object->Get<SkillEffectFireProjectile>();
    if (!m_FireProjectile)
        return;
    m_FireProjectile->m_fStartFrame = 0;
    m_FireProjectile->m_fEndFrame = 1;
    m_FireProjectile->Initialize(1);
    m_FireProjectile->m_localOffset = m_localOffset;
}

// The skill doesn't list the fire effect, which runs only through this one.
void SkillEffectProjectileReflection::PreLoad()
{
    if (m_FireProjectile)
        m_FireProjectile->PreLoad();
}

void SkillEffectProjectileReflection::Release()
{
    SkillEffectBase::Release();
    m_createdObject.GiveBack();
    m_state = SkillEffectProjectileReflectionMemento{};
    m_FireProjectile = nullptr;
}

void SkillEffectProjectileReflection::StartEffect()
{
    m_createdObject.GiveBack();
    const Actor* owner = Owner();
    if (!owner)
        return;
    const bool isInverted = m_InvertCreateEffect && owner->currentDir() == Movement_Direction::Left;
    if (const SceneObject* shown = m_createdObject.Take(isInverted ? m_InvertCreateEffect : m_CreateEffect))
        shown->transform->SetPosition(owner->position() + owner->TransformVector(m_localOffset));
}

void SkillEffectProjectileReflection::UpdateEffect()
{
    const Actor* owner = Owner();
    if (!owner || !GetSkill() || !TestImpact(owner->position() + owner->TransformDirection(m_localOffset)))
        return;
    const auto detected = std::exchange(m_state.projectileObjectList, {});
    for (size_t index = detected.size(); index-- > 0;) {
        Projectile* incoming = ProjectileManager::Instance()->GetProjectile(detected[index]);
        if (!incoming || !CanReflect(*incoming))
            continue;
        FireBack(*incoming);

        // Its follow-ups would burst here and destroy the copy, which has its own. So it goes like the loser of a
        // clash.
        incoming->ShowCollisionProjectileEffect({});
        incoming->RemoveProjectile();
    }
}

bool SkillEffectProjectileReflection::TestImpact(Vec3 position)
{
    auto& detected = m_state.projectileObjectList;
    detected.clear();
    const bool isBox = SkillImpactInfo::IsBox(m_type);
    if (!isBox && !SkillImpactInfo::IsSphere(m_type))
        return false;

    const float reach = isBox ? std::max({m_boxSize.x, m_boxSize.y, m_boxSize.z}) : m_radius;
    Physics::OverlapSphere(position, reach, m_projectileLayers, m_overlaps);
    for (const Collider* collider : m_overlaps) {
        const Projectile* projectile = collider->object->FindAbove<Projectile>();
        if (!projectile || (isBox && !collider->WorldBounds().Intersects(thisCollider()->WorldBounds())))
            continue;
        if (!m_state.createdProjectileList.Contains(projectile->ID()) && !detected.Contains(projectile->ID()))
            detected.push_back(projectile->ID());
    }

    // The query's order is that in which the pooled objects were made, which differs between the clients of a duel.
    std::sort(detected.begin(), detected.end());
    return !detected.empty();
}

bool SkillEffectProjectileReflection::CanReflect(const Projectile& incoming) const
{
    if (!incoming.m_isApplyReflection || incoming.Owner() == Owner())
        return false;
    const DominantSkillType dominance = GetSkill()->CheckDominantSkill(incoming.GetSkill());
    return dominance == DominantSkillType::Up || dominance == DominantSkillType::Equal;
}

void SkillEffectProjectileReflection::FireBack(const Projectile& incoming)
{
    SkillEffectFireProjectile* firer = m_FireProjectile;
    if (!firer)
        return;
    const SkillEffectFireProjectile::Shot authored = firer->GetShot();
    const Vec3 from = m_isFixedCreateEffect ? Owner()->position() + Owner()->TransformVector(m_fixedCreateEffectPos)
                                            : incoming.transform->Position();
    firer->StartFire(incoming.FireProjectile ? ReflectedShot(incoming, authored) : authored, from);
    if (firer->CreatedProjectile)
        m_state.createdProjectileList.push_back(firer->CreatedProjectile->ID());
}

SkillEffectFireProjectile::Shot SkillEffectProjectileReflection::ReflectedShot(
    const Projectile& incoming, SkillEffectFireProjectile::Shot shot) const
{
    if (m_ProjecttileReflectionType == ProjectileReflectionType::Equal) {
        shot.projectileTemplate = incoming.shot.projectileTemplate;
        shot.invertProjectileTemplate = incoming.shot.invertProjectileTemplate;
    }
    if (incoming.movement()) {
        shot.direction = -Owner()->InverseTransformVector(incoming.movement()->velocity());
        shot.isRotated = incoming.shot.isRotated;
    }
    shot.speed = incoming.shot.speed + incoming.shot.speed * m_ProjecttileReflectionSpeedAdditive;
    return shot;
}

void SkillEffectProjectileReflection::EndEffect()
{
    SkillEffectBase::EndEffect();
    m_state.createdProjectileList.clear();
    m_createdObject.GiveBack();
}

void SkillEffectProjectileReflection::EndEffectEmpty()
{
    SkillEffectBase::EndEffectEmpty();
    m_state.createdProjectileList.clear();
    m_createdObject.GiveBack();
}

BoxCollider* SkillEffectProjectileReflection::thisCollider()
{
    if (!m_collider)
        m_collider = object->GetOrAdd<BoxCollider>();
    m_collider->size = m_boxSize;
    m_collider->center = m_localOffset;
    return m_collider;
}
