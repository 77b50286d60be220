// What happens around a projectile's flight: effects, sounds, follow-up projectiles and attachment.
#include "battle/combat/PreloadPool.h"
#include "battle/combat/ToolsBattle.h"
#include "battle/combat/hits/SkillImpactSimple.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/projectiles/Projectile.h"
#include "battle/combat/projectiles/ProjectileImpactInfo.h"
#include "battle/combat/projectiles/ProjectileMovement.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/visuals/ShownEffects.h"
#include "battle/netcode/snapshots/SimulationCallBackManager.h"
#include "battle/skillfx/interface/SoundEffects.h"
#include "battle/skillfx/projectile/SkillEffectThrowProjectile.h"
#include "core/ids/battle.h"
#include "core/math/FloatCompare.h"
#include "core/pool/ObjectPoolManager.h"
#include "core/scene/ToolsModels.h"
#include "core/text/StringDefine.h"
#include "core/time/Time.h"
#include "engine/base/Assert.h"
#include "engine/graphics/Renderer.h"
#include "engine/physics/Physics.h"

REGISTER(ProjectileImpactInfo);

// Switches a pooled copy on, upright at the position. The copy may be null.
static SceneObject* PlaceProjectileEffect(SceneObject* copy, Vec3 position)
{
    if (!copy)
        return nullptr;
    copy->transform->SetPosition(position);
    copy->transform->SetRotation({});
    copy->SetActive(true);
    return copy;
}

static void ChangeEffectsLayer(const SceneObject& effect, int32_t layer)
{
    if (const ParticleSystem* particles = effect.FindBelow<ParticleSystem>(Which::All))
        particles->object->SetLayerBelow(layer);
}

static void ReplaceLayerBelow(SceneObject& root, int32_t from, int32_t to)
{
    if (root.layer == from)
        root.layer = to;
    for (const Transform* child : root.transform->Children())
        ReplaceLayerBelow(*child->object, from, to);
}

// A follow-up projectile that is due now or later. It holds values, because its predecessor may be in use again by
// then.
struct Projectile::FollowUpLaunch {
    Ref<SkillEffectProjectile> effect;
    Ref<Skill> skill;
    Vec3 position;
    Quat rotation;
    Movement_Direction direction{};
    bool takesRotation = false;

    void operator()() const
    {
        if (!effect || !skill || !skill->Owner())
            return;
        effect->SetOwner(skill->Owner());
        effect->SetSkill(skill);
        effect->SetOverrideImpactData({});
        effect->Initialize(0);
        effect->SetData(skill->Owner(), skill, effect->transform);

        if (auto* thrower = dynamic_cast<SkillEffectThrowProjectile*>(effect.Get())) {
            thrower->StartThrowFrom(position);
        } else if (auto* firer = dynamic_cast<SkillEffectFireProjectile*>(effect.Get())) {
            firer->StartFire(true, position, rotation, direction);
            if (takesRotation && firer->CreatedProjectile)
                firer->CreatedProjectile->SetRotation(rotation);
        }
    }
};

void Projectile::PreloadEffects()
{
    for (SceneObject* effect :
         {m_CreateEffect, m_CreateInvertEffect, m_DestroyEffect, m_DestroyInvertEffect, m_collosionDestroyEffect})
        PreloadPool(effect, PreloadCount::Spark);
    for (const SkillEffectEvent* event : object->FindAllBelow<SkillEffectEvent>(Which::All))
        PreloadPool(event->effectTemplate, PreloadCount::Spark);
    if (const SimpleCreateTemplate* start = m_startEffect ? m_startEffect : object->Get<SimpleCreateTemplate>())
        PreloadPool(start->m_objTemplate, PreloadCount::Projectile);
    if (impactInfo())
        m_impact->PreLoad();
}

void Projectile::PrepareEffects()
{
    OwnSoundOf(m_destroySoundTemplate, m_destroySound);
    OwnSoundOf(m_collisionDestroySoundTemplate, m_collisionDestroySound);
    if (m_destroyProjectile)
        OwnCopyOf(m_destroyProjectile);
    for (DestroyProjectileInfo& entry : m_destroyProjectileInfoList)
        if (entry.m_destroyProjectile)
            OwnCopyOf(entry.m_destroyProjectile);
}

void Projectile::ActiveCreateEffect()
{
    CreateStartEffect();
    CheckLayer(object);
    ApplyRootEventLayer();
    ShowEffect(m_CreateEffect, m_CreateInvertEffect);
}

void Projectile::CreateStartEffect()
{
    if (!m_startEffect)
        m_startEffect = object->Get<SimpleCreateTemplate>();
    if (!m_startEffect)
        return;
    m_startEffect->Run(transform);
    CheckLayer(m_startEffect->object);
}

void Projectile::ShowEffect(SceneObject* effect, SceneObject* invertEffect)
{
    if (!effect)
        return;
    const bool isInverted = invertEffect && m_owner && m_owner->currentDir() == Movement_Direction::Left;
    SceneObject* shown = isInverted ? invertEffect : effect;
    CheckLayer(PlaceProjectileEffect(ShownEffects::Show(shown, false), transform->Position()));
}

// A skill's animation camera sees the event layer only.
void Projectile::CheckLayer(SceneObject* effect) const
{
    if (effect && m_currentSkill && m_currentSkill->HasAnimCamera)
        ChangeEffectsLayer(*effect, std::max(LayerNumber(StringDefine::Layer_Event), 0));
}

void Projectile::ApplyRootEventLayer() const
{
    if (m_currentSkill && m_currentSkill->HasAnimCamera)
        ReplaceLayerBelow(*object, LayerNumber(StringDefine::Layer_Effect),
                          std::max(LayerNumber(StringDefine::Layer_Event), 0));
}

void Projectile::CreateFireIndicator(Vec3 position)
{
    if (FireProjectile)
        CreateIndicator(FireProjectile->m_fireIndicator, position, FireProjectile->m_localScaleOffset);
}

void Projectile::CreateThrowIndicator(Vec3 position)
{
    if (ThrowProjectile)
        CreateIndicator(ThrowProjectile->m_throwIndicator, position, ThrowProjectile->m_localScaleOffset);
}

void Projectile::CreateIndicator(SceneObject* indicator, Vec3 position, Vec3 scale)
{
    m_indicatorPosition = position;
    const SceneObject* placed = PlaceProjectileEffect(m_createdIndicator.Take(indicator, false), position);
    if (placed && !Ombrine::Tools::IsZero(scale))
        placed->transform->SetLocalScale(scale);
}

bool Projectile::IsIndicatorOver() const
{
    const float lifeTime = m_state.indicatorLifeTime;
    return FloatCompare::GreaterThan(lifeTime, 0) && m_state.indicatorCurrentTime > lifeTime;
}

// The indicator may have gone with a landing that was only guessed.
void Projectile::RestoreIndicator()
{
    const bool hasLanded = m_type == Type::Throw && m_state.isExploding;
    if (m_createdIndicator.IsTaken() || !m_indicatorPosition || hasLanded || IsIndicatorOver())
        return;
    if (m_type == Type::Throw)
        CreateThrowIndicator(*m_indicatorPosition);
    else
        CreateFireIndicator(*m_indicatorPosition);
}

void Projectile::AgeIndicator()
{
    if (IsIndicatorOver())
        DestroyIndicator();
    m_state.indicatorCurrentTime += Time::deltaTime();
}

void Projectile::DestroyIndicator()
{
    m_createdIndicator.GiveBack();
}

void Projectile::ActiveDestroyEffect()
{
    ShowEffect(m_DestroyEffect, m_DestroyInvertEffect);
    if (m_state.activeDestroyProjectile && m_owner && !m_owner->m_isRemoted)
        FireDestoryProjectile();
}

void Projectile::FireDestoryProjectile()
{
    if (m_destroyProjectileInfoList.empty())
        FireDestroyProjectileProcess(m_destroyProjectile, m_destroyProjectileLocalOffset, 0);
    for (DestroyProjectileInfo& entry : m_destroyProjectileInfoList)
        FireDestroyProjectileProcess(entry.m_destroyProjectile, entry.m_localOffset, entry.m_intervalTime);
}

void Projectile::FireDestroyProjectileProcess(Ref<SkillEffectProjectile>& effect, Vec3 localOffset, float intervalTime)
{
    if (!effect)
        return;
    const bool isThrown = dynamic_cast<SkillEffectThrowProjectile*>(effect.Get());
    const FollowUpLaunch launch{
        .effect = OwnCopyOf(effect),
        .skill = m_currentSkill,
        .position = transform->Position() + (isThrown ? Vec3{} : transform->VectorToWorld(localOffset)),
        .rotation = transform->Rotation(),
        .direction = m_projectileDirection,
        .takesRotation = m_isFollowDestroyProjectileDirection,
    };
    if (FloatCompare::LessOrEqualTo(intervalTime, 0))
        launch();
    else
        InGameManager::Instance()->SimulationCallback()->AddSimulationCallback(intervalTime, launch);
}

// Loaded templates are shared and never written, so an effect that lies in one is replaced by a copy on first use.
SkillEffectProjectile* Projectile::OwnCopyOf(Ref<SkillEffectProjectile>& effect)
{
    if (!effect->object->SceneName().empty())
        return effect;
    if (!m_followUpHolder) {
        m_followUpHolder = SceneObject::Create(object->name + "_FollowUps", ObjectPoolManager::Instance()->transform);
        m_followUpHolder->SetActive(false);
    }
    const auto originals = effect->object->GetAll<SkillEffectProjectile>();
    const size_t place =
        std::ranges::find(originals, effect.Get(), &Ref<SkillEffectProjectile>::Get) - originals.begin();
    SkillEffectProjectile* copy =
        Instantiate(effect->object, m_followUpHolder->transform)->GetAll<SkillEffectProjectile>()[place];

    // An effect may sit on the very template that it launches, and the copy must go on naming that.
    copy->m_projectileTemplate = effect->m_projectileTemplate;
    effect = copy;
    return copy;
}

void Projectile::PlayDestroySound()
{
    PlaySound(m_destroySoundTemplate, m_destroySound);
}

void Projectile::PlayCollisionDestroySound()
{
    PlaySound(m_collisionDestroySoundTemplate, m_collisionDestroySound);
}

SkillEffectRandomSound* Projectile::OwnSoundOf(SceneObject* soundTemplate, Ref<SkillEffectRandomSound>& sound)
{
    if (!sound && soundTemplate && soundTemplate->Get<SkillEffectRandomSound>())
        sound = Instantiate(soundTemplate, transform)->Get<SkillEffectRandomSound>();
    return sound;
}

void Projectile::PlaySound(SceneObject* soundTemplate, Ref<SkillEffectRandomSound>& sound)
{
    if (!OwnSoundOf(soundTemplate, sound))
        return;
    sound->SetData(m_owner, m_currentSkill);
    sound->Play();
}

bool Projectile::ShowCollisionProjectileEffect(Vec3 winnerPosition)
{
    m_state.activeDestroyProjectile = false;
    Vec3 position = transform->Position();
    if (m_impact && !Ombrine::Tools::IsZero(winnerPosition))
        position = position + Normalize(Scale(winnerPosition - position, {1, 0, 1})) * m_impact->radius();
    if (!m_collosionDestroyEffect)
        return false;
    PlaceProjectileEffect(ShownEffects::Show(m_collosionDestroyEffect, false), position);
    PlayCollisionDestroySound();
    return true;
}

bool Projectile::ApplyAttach()
{
    ASSERT(m_state.isFired, "call InitFire before ApplyAttach");
    if (!FireProjectile)
        return false;
    UseAttach = FireProjectile->m_isUseAttach;
    EndCheck = FireProjectile->m_endCheck;
    if (m_impact)
        m_impact->IsCollisionCheckAtImpactPosition = UseAttach;
    if (m_movement)
        m_movement->SetEnabled(!UseAttach);
    m_attachTarget = UseAttach ? FindAnchor() : nullptr;
    if (!m_attachTarget)
        return false;

    // A fighter keeps one attached projectile at a time.
    if (Projectile* earlier = m_owner->AttachProjectile()) {
        earlier->RemoveProjectile();
        m_owner->SetAttachProjectile(nullptr);
    }
    m_owner->SetAttachProjectile(this);
    FireProjectile->SetRoot(m_attachTarget);
    transform->SetParent(FireProjectile->m_projectileRoot);
    return true;
}

Actor* Projectile::FindAnchor() const
{
    if (FireProjectile->m_attachType == ProjectileAttachType::Self)
        return m_owner;
    if (FireProjectile->m_attachType != ProjectileAttachType::Target || !m_impact)
        return nullptr;

    SkillImpactInfo* range = FireProjectile->CheckImpact;
    if (range)
        range->m_targetLayer = m_impact->m_targetLayer;
    if (range && SkillImpactInfo::IsSphere(range->m_type)) {
        const Vec3 centre = m_owner->position() + m_owner->TransformDirection(range->m_localOffset);
        return Ombrine::Tools::FindAttackableTarget(m_owner, centre, range->m_radius);
    }
    for (Actor* actor : InGameManager::Instance()->ActivatedActorIter()) {
        if (actor && Ombrine::Tools::CheckImpactRange(actor, range ? range : m_impact.Get()))
            return actor;
    }
    return nullptr;
}

void Projectile::CheckDetach()
{
    const Actor* anchor = m_attachTarget;
    if (!m_state.isFired || !UseAttach || !anchor)
        return;
    if (!anchor->IsBeaten() && !anchor->IsTagState() && InGameManager::Instance()->ContainActivatedActor(anchor))
        return;
    if (EndCheck)
        RemoveProjectile();
    else
        transform->SetParent(nullptr);
    Detach();
}

void Projectile::Detach()
{
    if (m_owner && m_owner->AttachProjectile() == this)
        m_owner->SetAttachProjectile(nullptr);
}

void Projectile::Release()
{
    if (impactInfo()) {
        m_impact->SetOwner(nullptr);
        m_impact->SetSkill(nullptr);
    }
    for (SceneObject* effect : {m_collosionDestroyEffect, m_DestroyInvertEffect, m_DestroyEffect})
        ObjectPoolManager::Remove(effect);
    if (ThrowProjectile) {
        ObjectPoolManager::Remove(ThrowProjectile->m_throwIndicator);
        ThrowProjectile->Release();
    }
    if (FireProjectile) {
        ObjectPoolManager::Remove(FireProjectile->m_fireIndicator);
        FireProjectile->Release();
    }

    // A follow-up that was never launched still lies in its loaded template.
    const auto releaseFollowUp = [](SkillEffectProjectile* effect) {
        if (effect && !effect->object->SceneName().empty())
            effect->Release();
    };
    releaseFollowUp(m_destroyProjectile);
    for (const DestroyProjectileInfo& entry : m_destroyProjectileInfoList)
        releaseFollowUp(entry.m_destroyProjectile);

    if (SimpleCreateTemplate* startEffect = std::exchange(m_startEffect, nullptr))
        startEffect->Release();
    m_state.isFired = false;
    ReturnRingBuffer();
    ObjectPoolManager::Remove(object);
    Destroy(object);
}

// --- Nothing calls these yet ---

void ProjectileImpactInfo::DestroyProjectiles(Transform* other)
{
    const Vec3 position = transform->Position();
    for (Transform* part : {transform, other})
        if (::Projectile* projectile = Ombrine::Tools::FindInParents<::Projectile>(part))
            projectile->RemoveProjectileIgnoreDestroyEffect();
    if (m_isHitEffect)
        PlaceProjectileEffect(ShownEffects::Show(m_hitEffect, false), position);
}
