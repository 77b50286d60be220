#include "battle/skillfx/projectile/SkillEffectThrowProjectile.h"

#include "battle/combat/projectiles/Projectile.h"

REGISTER(SkillEffectThrowProjectile);

void SkillEffectThrowProjectile::Initialize(float animationFrame)
{
    if (m_throwProjectileCount > 0)
        m_fEndFrame = animationFrame;
    SkillEffectProjectile::Initialize(animationFrame);
}

void SkillEffectThrowProjectile::UpdateEffect()
{
    if (IsRepeatDue(m_throwProjectileCount, m_throwProjectileInterval))
        StartThrow();
}

void SkillEffectThrowProjectile::StartThrow()
{
    if (Owner() && !Owner()->HasTarget())
        Owner()->SetAutoTargeting();

    // The arc starts where the projectile is when it becomes active.
    Projectile* projectile = TakeProjectile(m_projectileTemplate, false);
    if (!projectile)
        return;
    projectile->Throw(this);
    projectile->object->SetActive(true);
    AddProjectile(projectile);
}

void SkillEffectThrowProjectile::StartThrowFrom(Vec3 position)
{
    m_followUpPosition = position;
    StartThrow();
    m_followUpPosition.reset();
}

Vec3 SkillEffectThrowProjectile::projectileRootPosition()
{
    if (m_followUpPosition)
        return *m_followUpPosition;
    // The owner may have changed the body since the last throw, so a node that was found is not kept.
    const Transform* root = m_projectileRoot ? m_projectileRoot.Get() : GetTargetByName(m_projectileRootName);
    if (root)
        return root->Position();
    return Owner() ? Owner()->position() : transform->Position();
}
