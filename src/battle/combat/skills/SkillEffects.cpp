// How a skill collects, orders and wires its effects.
#include "battle/combat/hits/SkillAdditionImpact.h"
#include "battle/combat/hits/SkillImpactCatch.h"
#include "battle/combat/hits/SkillImpactCounter.h"
#include "battle/combat/hits/SkillImpactSimple.h"
#include "battle/combat/projectiles/Projectile.h"
#include "battle/combat/skills/Addons.h"
#include "battle/combat/skills/Skill.h"
#include "battle/combat/skills/SkillAnimation.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/skillfx/director/CinemaEffects.h"
#include "battle/skillfx/director/SkillDirector.h"
#include "battle/skillfx/linked/SkillEffectCancelChecker.h"
#include "battle/skillfx/linked/SkillEffectInputKeyHoldLinkedSkill.h"
#include "battle/skillfx/linked/SkillEffectInputKeyLinkedSkill.h"
#include "battle/skillfx/linked/SkillEffectLinkedSkill.h"
#include "battle/skillfx/linked/SkillLink.h"
#include "battle/skillfx/projectile/SkillEffectThrowProjectile.h"
#include "battle/ui/cameras/AnimationCamera.h"
#include "core/math/FloatCompare.h"
#include "core/text/StringDefine.h"
#include "engine/base/Log.h"
#include "engine/physics/Physics.h"

// The walk from one projectile effect through the follow-ups of its projectile.
class Skill::ProjectileWalk {
public:
    int32_t visitCount = 0;
    std::vector<const SkillEffectProjectile*> path;
};

namespace {
// The effects of loaded templates are shared by all fighters, so a skill reads them but never writes to them.
bool IsInLoadedTemplate(const SkillEffectBase* effect)
{
    return effect->object->SceneName().empty();
}

bool RunsBefore(const SkillEffectBase* a, const SkillEffectBase* b)
{
    if (FloatCompare::NotEqual(a->m_fStartFrame, b->m_fStartFrame))
        return a->m_fStartFrame < b->m_fStartFrame;
    if (a->priority() != b->priority())
        return a->priority() > b->priority();
    return a->transform->SiblingIndex() < b->transform->SiblingIndex();
}

// This is an insertion sort, because the tolerant comparison is not an ordering that the library's sorts accept.
void SortByRunningOrder(std::vector<Ref<SkillEffectBase>>& effects)
{
    for (size_t next = 1; next < effects.size(); ++next)
        for (size_t i = next; i > 0 && RunsBefore(effects[i], effects[i - 1]); --i)
            std::swap(effects[i], effects[i - 1]);
}

void InheritCancelChecker(SkillEffectBase* effect)
{
    const SkillDirectorTrack* track = effect->object->FindAbove<SkillDirectorTrack>();
    if (!track)
        return;
    if (const auto checker = track->object->Get<SkillEffectCancelChecker>())
        effect->object->GetOrAdd<SkillEffectCancelChecker>()->m_type = checker->m_type;
}

void AddLayerOfCounters(SkillImpactInfo& impact)
{
    if (impact.m_isHitCounterImpact)
        impact.m_targetLayer |= LayersOf({StringDefine::Layer_SkillImpactCounter});
}
} // namespace

void Skill::CreateAddons()
{
    InstantiateAddons(m_addons, m_addonPaths, *transform);
}

void Skill::InitializeAddons(HitCallback onHit)
{
    hitCallback = std::move(onHit);
    CollectEffects();
    if (m_skillAnimation)
        for (SkillEffectBase* effect : m_castingEffects)
            InitializeEffect(effect);
    IndexEffects();
}

void Skill::CollectEffects()
{
    m_castingEffects.clear();
    m_allEffects.clear();
    m_serializeEffects.clear();
    m_shownEffects.clear();
    for (SkillEffectBase* effect : object->FindAllBelow<SkillEffectBase>(Which::All))
        if (!effect->IsIgnoreSkillEffectBase)
            AddEffect(effect);
    SortByRunningOrder(m_castingEffects);
}

void Skill::ListEffect(SkillEffectBase* effect)
{
    if (effect && FindEffectIndex(effect) < 0)
        m_allEffects.push_back(effect);
}

void Skill::InitializeEffect(SkillEffectBase* effect)
{
    InheritCancelChecker(effect);
    ListEffect(effect);
    effect->Initialize(SkillAnimationTotalFrame());
    effect->JoinSkill(*this);
    if (const std::string_view layer = effect->LayerInSkill(); !layer.empty())
        effect->object->layer = std::max(LayerNumber(layer), 0);
}

void Skill::InitializeSkillEffectProjectile(SkillEffectProjectile* effect)
{
    ProjectileWalk walk;
    InitializeSkillEffectProjectile(effect, walk);
}

void Skill::InitializeImpact(SkillImpactInfo* impact)
{
    const bool isPeriodic = impact->IsPeriodicImpact();
    if (isPeriodic)
        m_state.periodicRepeatCount = impact->m_nRepeatCount;

    impact->SetSkill(this);
    impact->onHit = [self = Ref<Skill>(this)](Actor* target, Skill* skill, SkillImpactInfo* volume) {
        if (self && self->hitCallback)
            self->hitCallback(target, skill, volume);
        if (self)
            self->OnHit(target, skill, volume);
    };
    AddLayerOfCounters(*impact);

    if (!m_isInitialized && impact->m_damageSplit)
        m_impactTotalRatio += impact->m_damageRatio * (isPeriodic ? std::max(impact->m_nRepeatCount, 1) : 1);

    if (impact->m_SkillAdditionImpact && impact->m_SkillAdditionImpact->Get<SkillAdditionImpact>())
        InitializeAdditionImpact(impact->m_SkillAdditionImpact);
}

void Skill::InitializeAdditionImpact(SceneObject* followUp)
{
    for (SkillEffectBase* effect : followUp->FindAllBelow<SkillEffectBase>(Which::All)) {
        ListEffect(effect);
        auto* impact = dynamic_cast<SkillImpactInfo*>(effect);
        if (!impact)
            continue;
        if (!IsInLoadedTemplate(impact))
            impact->SetSkill(this);
        if (!m_isInitialized && impact->m_damageSplit)
            m_impactTotalRatio += impact->m_damageRatio;
    }
}

// The third visit of a walk is skipped, whatever its depth, and later ones go on. The skills' damage shares are
// authored with that, and with what the first two visits count twice in a circle.
void Skill::InitializeSkillEffectProjectile(SkillEffectProjectile* effect, ProjectileWalk& walk)
{
    if (!effect)
        return;
    const int32_t visit = walk.visitCount++;
    if (visit == 2 && !m_ignoreCreateProjectileLimitCount)
        return;
    if ((visit > 2 || m_ignoreCreateProjectileLimitCount) && std::ranges::count(walk.path, effect))
        return Log::Warning("The projectiles of skill {} follow each other in a circle", object->name);

    if (dynamic_cast<SkillEffectThrowProjectile*>(effect))
        m_hasThrowProjectile = true;
    const Projectile* projectile = effect->GetProjectile();
    if (!projectile)
        return;

    // Only a volume that is the projectile's first effect counts in the damage shares.
    SkillEffectBase* first = projectile->object->FindBelow<SkillEffectBase>(Which::All);
    if (auto* impact = dynamic_cast<SkillImpactInfo*>(first); impact && !m_isInitialized)
        CountProjectileImpact(*impact);
    ListEffect(first);

    const auto visitFollowUp = [&](SkillEffectProjectile* followUp) {
        InitializeSkillEffectProjectile(followUp, walk);
        ListEffect(followUp);
    };
    walk.path.push_back(effect);
    for (const auto& entry : projectile->m_destroyProjectileInfoList)
        visitFollowUp(entry.m_destroyProjectile);
    if (projectile->m_destroyProjectileInfoList.empty())
        visitFollowUp(projectile->m_destroyProjectile);
    walk.path.pop_back();
}

// Owner, skill and target layers go to the volume's copy when the projectile is fired.
void Skill::CountProjectileImpact(const SkillImpactInfo& impact)
{
    const int32_t hitCount = std::max(impact.m_nRepeatCount, 1);
    if (impact.IsPeriodicImpact())
        m_state.periodicRepeatCount += hitCount;
    if (impact.m_damageSplit)
        m_impactTotalRatio += impact.m_damageRatio * hitCount;
}

void Skill::IndexEffects()
{
    for (size_t index = 0; index < m_allEffects.size(); ++index) {
        SkillEffectBase* effect = m_allEffects[index];
        if (effect->object->FindBelow<AnimationCamera>(Which::All))
            HasAnimCamera = true;
        if (IsInLoadedTemplate(effect))
            continue;
        effect->m_effectIndex = int32_t(index);
        (effect->IsSaved() ? m_serializeEffects : m_shownEffects).push_back(effect);
    }
}

void Skill::ReleaseEffects()
{
    for (SkillEffectBase* effect : m_castingEffects)
        ListEffect(effect);
    for (SkillEffectBase* effect : m_allEffects)
        if (effect && !IsInLoadedTemplate(effect))
            effect->Release();
    m_castingEffects.clear();
    m_allEffects.clear();
    m_serializeEffects.clear();
    m_shownEffects.clear();
}

void Skill::EffectPreload()
{
    const auto* animation = dynamic_cast<const SkillAnimation*>(skillAnimation());
    if (ActorAnimationDriver* driver = animation ? animation->actorAnimationDriver() : nullptr)
        driver->BindClip(animation->clip());
    SkillLink::PrepareIcon(*this);
    for (SkillEffectBase* effect : m_allEffects)
        if (effect && effect->IsPreLoad)
            effect->PreLoad();
}

void Skill::AddEffect(SkillEffectBase* effect)
{
    if (!effect || std::ranges::count(m_castingEffects, effect, &Ref<SkillEffectBase>::Get))
        return;
    m_castingEffects.push_back(effect);
}

void Skill::RemoveEffect(SkillEffectBase* effect)
{
    std::erase_if(m_castingEffects, [&](const SkillEffectBase* listed) { return listed == effect; });
}

int32_t Skill::FindEffectIndex(const SkillEffectBase* effect) const
{
    const auto found = std::ranges::find(m_allEffects, effect, &Ref<SkillEffectBase>::Get);
    return found == m_allEffects.end() ? -1 : int32_t(found - m_allEffects.begin());
}

// --- Nothing calls these yet ---

void Skill::RefreshAddons()
{
    InitializeAddons(hitCallback);
}

std::vector<Ref<SkillImpactInfo>> Skill::GetRemainSkillImpactInfo() const
{
    auto impacts = object->FindAllBelow<SkillImpactInfo>(Which::All);
    std::erase_if(impacts, [&](const SkillImpactInfo* impact) {
        return !impact->m_damageSplit || !FloatCompare::GreaterThan(impact->StartNormalizedTime(), NormalizedTime());
    });
    return impacts;
}

bool Skill::HasAnimationCamera() const
{
    return object->FindBelow<AnimationCamera>(Which::All);
}
