// The actor's colliders, its visibility, its pets and its node effect.
#include "battle/combat/hits/SkillAdditionImpact.h"
#include "battle/combat/movement/Movement.h"
#include "battle/combat/projectiles/Projectile.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/entities/visuals/ActorNodeEffect.h"
#include "battle/entities/visuals/DrawnBody.h"
#include "battle/skillfx/SkillEffectBase.h"
#include "core/ids/battle.h"
#include "core/ids/scenes.h"
#include "core/presentation/particles/ParticleSystemShapeMesh.h"
#include "core/scene/EngineExts.h"
#include "engine/graphics/Renderer.h"
#include "engine/physics/Physics.h"

// Visits each T on the node and below it, without allocating. Another actor that hangs there, as the victim of a grab
// does, is left out: its own snapshot holds its state. So are projectiles and follow-ups, which are in the fight on
// their own, and may come back from a pool or a rollback after the fighter has been hidden.
template <class T, class Visit>
static void ForEachInBody(const Transform& node, Which which, Visit visit)
{
    for (Component* component : node.object->Components())
        if (T* match = dynamic_cast<T*>(component))
            visit(*match);
    for (const Transform* child : node.Children())
        if ((which == Which::All || child->object->IsActive()) && !child->object->Get<Actor>() &&
            !child->object->Get<Projectile>() && !child->object->Get<SkillAdditionImpact>())
            ForEachInBody<T>(*child, which, visit);
}

void Actor::InitializeCollider()
{
    CapsuleCollider* authored = object->FindBelow<CapsuleCollider>(Which::All);
    CapsuleCollider* capsule = SceneObject::Create("CapsuleCollider")->Add<CapsuleCollider>();
    capsule->isTrigger = true;
    m_actorCollider = capsule;
    m_trActorCollider = capsule->transform;
    if (!authored)
        return;
    capsule->direction = authored->direction;
    capsule->radius = authored->radius;
    capsule->height = authored->height;
    Destroy(authored);
}

Collider* Actor::ActorCollider()
{
    if (m_actorCollider)
        return m_actorCollider;
    m_actorCollider = object->FindBelow<Collider>();
    if (m_actorCollider)
        m_actorCollider->isTrigger = true;
    return m_actorCollider;
}

void Actor::SwitchActorCollider(bool enable)
{
    EngineExts::SafeSetEnable(m_actorCollider, enable);
}

void Actor::SwitchColliders(bool set, bool isIgnoreSkilCollider)
{
    if (isMapMonster)
        return SwitchActorCollider(false);
    SwitchActorCollider(set);
    m_state.bodyCollidersEnable = set;
    if (!isIgnoreSkilCollider)
        m_state.skillCollidersEnable = set;
    ForEachInBody<Collider>(*transform, Which::Active, [=](Collider& collider) {
        if (!isIgnoreSkilCollider || !collider.object->FindAbove<SkillEffectBase>())
            collider.SetEnabled(set);
    });
}

void Actor::ActiveCollider(bool flag)
{
    flag = flag && !isMapMonster;
    m_state.m_movementEnable = flag;
    EngineExts::SafeSetEnable(movement, flag);
    SwitchColliders(flag, false);
}

void Actor::RefreshColliderPosition()
{
    if (!m_trActorCollider || !m_trBip001)
        return;
    const Vec3 bone = m_trBip001->Position();
    const bool followsBone = HasCondition(ActorConditions::Catched);
    m_trActorCollider->SetPosition(followsBone ? bone : EngineExts::SetY(position(), bone.y));
    m_trActorCollider->SetLocalScale(m_trBip001->LocalScale());
    m_trActorCollider->SetRotation({});
}

void Actor::ResetPosition(Vec3 position)
{
    const bool wasActive = object->IsActiveInHierarchy();
    MovingEntity::ResetPosition(position);
    if (DrawnBody* body = object->Get<DrawnBody>())
        body->ForgetPlace();
    if (wasActive && movement)
        movement->ActiveCollider(true);
}

void Actor::SetVisibleMesh(bool visible)
{
    if (visible == m_visibleMesh || !m_meshRoot)
        return;
    ForEachInBody<Renderer>(*m_meshRoot, Which::All, [=](Renderer& renderer) { renderer.SetEnabled(visible); });
    m_visibleMesh = visible;
}

void Actor::SetHide(bool hide, bool includeInactive)
{
    for (Renderer* renderer : materials.m_renderers)
        if (renderer && (includeInactive || renderer->object->IsActiveInHierarchy()))
            renderer->SetEnabled(!hide);
}

void Actor::VisibleShadow(bool visible)
{
    for (Renderer* shadow : materials.m_shadows)
        EngineExts::SafeSetEnable(shadow, visible);
}

void Actor::SetActorVisible(bool visible, bool isCollider, bool)
{
    SetVisibleMesh(visible);
    m_state.m_enable = visible;
    SetEnabled(visible);

    // The grab owns the movement of a caught actor.
    const bool takesPart = visible && !isMapMonster;
    if (!takesPart || !HasCondition(ActorConditions::Catched))
        EngineExts::SafeSetEnable(movement, takesPart && m_state.m_movementEnable);
    if (isCollider)
        SwitchColliders(takesPart, false);
    m_state.isHoldAnyUpdate = !visible;
}

void Actor::SetActiveObject(bool isActive)
{
    object->SetActive(isActive);
    VisibleShadow(isActive);
    for (Pet* pet : m_petList)
        if (pet)
            pet->SetActiveObject(isActive);
}

void Actor::SetPet(const std::vector<Ref<Pet>>& pets)
{
    m_petList.assign(pets.begin(), pets.end());
    for (Pet* pet : m_petList)
        if (pet)
            pet->m_group = m_group;
}

void Actor::ApplyRootSlope(bool flag)
{
    const auto apply = [flag, facing = currentDir()](Actor& actor) {
        if (actor.movement)
            actor.movement->SetApplyRootSlope(flag);
        actor.SetDirection(facing);
    };
    apply(*this);
    for (Pet* pet : m_petList)
        if (pet)
            apply(*pet);
}

void Actor::NodeEffectInitialize(int32_t index)
{
    m_nodeEffectInstance = GetActorNodeEffect();
    if (!m_nodeEffectInstance)
        return;
    m_nodeEffectInstance->Initialize(index);
    ActorNodeEffectList* effects = m_nodeEffectInstance->GetCurrentNodeEffect();
    if (effects && dynamic_cast<Character*>(this))
        effects->UpdateSkillEffectScale();
}

ActorNodeEffect* Actor::GetActorNodeEffect()
{
    if (!m_actorNodeEffect)
        return nullptr;
    if (m_nodeEffectInstance)
        return m_nodeEffectInstance;
    return Instantiate(m_actorNodeEffect, transform)->FindBelow<ActorNodeEffect>();
}

// Prefers a skinned body. A plain mesh serves only an owner without any skinned one.
static Renderer* FindEmitterMesh(const SceneObject& owner)
{
    using Layer = GameDefine_Layer;
    Renderer* plainBody = nullptr;
    bool hasSkinnedMesh = false;
    for (Renderer* renderer : owner.FindAllBelow<Renderer>()) {
        const auto layer = static_cast<Layer>(renderer->object->layer);
        if (renderer->kind == Renderer::Kind::Skinned) {
            hasSkinnedMesh = true;
            const bool isBody =
                layer == Layer::Character || layer == Layer::Monster_MainBoss || layer == Layer::Monster_BossMode;
            if (isBody && renderer->object->name != "ball")
                return renderer;
        } else if (!plainBody && renderer->kind == Renderer::Kind::Mesh && layer == Layer::Character) {
            plainBody = renderer;
        }
    }
    return hasSkinnedMesh ? nullptr : plainBody;
}

void Actor::InitParticleSystemShapeMesh(SceneObject* owner, SceneObject* effect)
{
    if (!owner || !effect || !effect->FindBelow<ParticleSystemShapeMesh>())
        return;
    Renderer* body = FindEmitterMesh(*owner);
    for (ParticleSystemShapeMesh* shape : effect->FindAllBelow<ParticleSystemShapeMesh>())
        shape->InitMesh(body);
}

void Actor::ResetAnimationDriver(AnimatorController*, std::string_view)
{
    if (!m_initializer)
        return;
    m_initializer->SetAnimation(this);
    m_initializer->SetPelvis(this);
}
