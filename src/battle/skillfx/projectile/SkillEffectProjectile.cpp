#include "battle/skillfx/projectile/SkillEffectProjectile.h"

#include "battle/combat/PreloadPool.h"
#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/projectiles/Projectile.h"
#include "battle/combat/projectiles/ProjectileManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/skillfx/projectile/SkillEffectPeriodicImpact.h"
#include "battle/skillfx/projectile/SkillEffectThrowProjectile.h"
#include "core/math/FloatCompare.h"
#include "core/pool/ObjectPoolManager.h"
#include "core/time/Time.h"

REGISTER(SkillEffectProjectile);
REGISTER(SkillEffectPeriodicImpact);

using FilledTemplates = std::vector<const SceneObject*>;

static void FillProjectilePools(const SkillEffectProjectile* effect, FilledTemplates& filled);

// A projectile may be its own follow-up, so `filled` lists those that have been seen.
static void FillProjectilePool(SceneObject* original, Projectile::Type type, FilledTemplates& filled)
{
    const Projectile* authored = original ? original->Get<Projectile>() : nullptr;
    if (!authored || std::ranges::count(filled, original) > 0)
        return;
    filled.push_back(original);

    Projectile* sample = nullptr;
    PreloadPool(original, PreloadCount::Projectile, [&](SceneObject& copy) {
        sample = copy.Get<Projectile>();
        if (sample)
            sample->PrepareForLaunch(type);
    });
    if (sample)
        sample->PreloadEffects();

    FillProjectilePools(authored->m_destroyProjectile, filled);
    for (const Projectile::DestroyProjectileInfo& followUp : authored->m_destroyProjectileInfoList)
        FillProjectilePools(followUp.m_destroyProjectile, filled);
}

static void FillProjectilePools(const SkillEffectProjectile* effect, FilledTemplates& filled)
{
    if (const auto* firer = dynamic_cast<const SkillEffectFireProjectile*>(effect)) {
        FillProjectilePool(firer->m_projectileTemplate, Projectile::Type::Fire, filled);
        FillProjectilePool(firer->m_invertProjectileTemplate, Projectile::Type::Fire, filled);
        PreloadPool(firer->m_fireIndicator, PreloadCount::SkillEffect);
    } else if (const auto* thrower = dynamic_cast<const SkillEffectThrowProjectile*>(effect)) {
        FillProjectilePool(thrower->m_projectileTemplate, Projectile::Type::Throw, filled);
        PreloadPool(thrower->m_throwIndicator, PreloadCount::SkillEffect);
    }
}

void SkillEffectProjectile::OnCreated()
{
    SkillEffectBase::OnCreated();
    IsPreLoad = true;
}

void SkillEffectProjectile::PreLoad()
{
    FilledTemplates filled;
    FillProjectilePools(this, filled);
}

void SkillEffectProjectile::Initialize(float animationFrame)
{
    SkillEffectBase::Initialize(animationFrame);
    SetTableData();
}

void SkillEffectProjectile::JoinSkill(Skill& skill)
{
    skill.InitializeSkillEffectProjectile(this);
}

void SkillEffectProjectile::SetTableData()
{
    if (const Skill* skill = GetSkill(); skill && skill->skillData())
        m_overrideImpact = SkillImpactOverrideData::FromTable(*skill->skillData());
}

void SkillEffectProjectile::SetData(Actor* owner, Skill* skill, Transform* root)
{
    SetOwner(owner);
    SetSkill(skill);
    m_projectileRoot = root;
}

void SkillEffectProjectile::Release()
{
    SkillEffectBase::Release();
    m_launched.m_ProjectileList.clear();
    m_randomPositionList.clear();
    m_safePositionList.clear();
    m_overrideImpact = {};
    CreatedProjectile = nullptr;
    m_projectileRoot = nullptr;
    ObjectPoolManager::Remove(m_projectileTemplate);
}

void SkillEffectProjectile::Reset()
{
    SkillEffectBase::Reset();
    m_randomPositionList.clear();
    m_safePositionList.clear();
    m_launched.m_ProjectileList.clear();
    m_timeline.intVariable = 0;
    m_timeline.floatVariable = 0;
}

void SkillEffectProjectile::EndEffect()
{
    SkillEffectBase::EndEffect();
    const auto launched = std::exchange(m_launched.m_ProjectileList, {});
    if (!m_skillEndDestroyProjectile)
        return;
    for (const int32_t id : launched)
        if (Projectile* projectile = ProjectileManager::Instance()->GetProjectile(id))
            projectile->RemoveProjectile();
}

Projectile* SkillEffectProjectile::GetProjectile() const
{
    return m_projectileTemplate ? m_projectileTemplate->Get<Projectile>() : nullptr;
}

Projectile* SkillEffectProjectile::TakeProjectile(SceneObject* projectileTemplate, bool isActive)
{
    CreatedProjectile = nullptr;
    if (!projectileTemplate || !projectileTemplate->Get<Projectile>() || !GetSkill() || !GetSkill()->Owner())
        return nullptr;
    const SceneObject* copy = ObjectPoolManager::GetSceneObject(projectileTemplate, {}, isActive);
    Projectile* projectile = copy ? copy->Get<Projectile>() : nullptr;
    if (!projectile)
        return nullptr;
    projectile->SetEnabled(true);
    projectile->ResetForReuse();

    // One that was attached has kept the scale that it had under its anchor.
    projectile->transform->SetLocalScale(projectileTemplate->transform->LocalScale());
    m_overrideImpact.Apply(projectile->impactInfo());
    return projectile;
}

// The timeline's two variables hold the count and the time since the last launch, so a rollback restores them.
bool SkillEffectProjectile::IsRepeatDue(int32_t count, float interval)
{
    const bool isDue = m_timeline.intVariable < count && FloatCompare::LessThan(interval, m_timeline.floatVariable);
    if (isDue) {
        ++m_timeline.intVariable;
        m_timeline.floatVariable = 0;
    }
    m_timeline.floatVariable += Time::deltaTime();
    return isDue;
}

void SkillEffectProjectile::AddProjectile(Projectile* projectile)
{
    CreatedProjectile = projectile;
    if (projectile && !m_launched.m_ProjectileList.Contains(projectile->ID()))
        m_launched.m_ProjectileList.push_back(projectile->ID());
}

// --- Nothing calls these yet ---

void SkillEffectProjectile::RemoveProjectile(Projectile* projectile)
{
    if (projectile)
        m_launched.m_ProjectileList.Remove(projectile->ID());
}

void SkillEffectProjectile::DestoryProjectile(Projectile* projectile)
{
    RemoveProjectile(projectile);
    if (projectile)
        Destroy(projectile->object);
}

Vec3 SkillEffectProjectile::AddRandomPosition(Vec3 point, const Bounds& bounds, float radius)
{
    m_safePositionList.clear();
    for (const Vec3 earlier : m_randomPositionList)
        if (FloatCompare::LessThan(Length(earlier - point), radius))
            GeSafePosition(earlier, bounds, radius);
    m_randomPositionList.push_back(m_safePositionList.empty() ? point : m_safePositionList.back());
    return m_randomPositionList.back();
}

void SkillEffectProjectile::GeSafePosition(Vec3 point, const Bounds& bounds, float radius)
{
    for (const Vec3 direction : {Vec3{0, 0, 1}, Vec3{0, 0, -1}, Vec3{-1, 0, 0}, Vec3{1, 0, 0}})
        if (const Vec3 beside = GeSafePosition(point, direction, radius); BoundContains(bounds, beside))
            m_safePositionList.push_back(beside);
}
