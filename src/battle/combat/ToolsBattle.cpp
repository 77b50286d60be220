#include "battle/combat/ToolsBattle.h"

#include "app/services/GameDefine.h"
#include "app/ui/UIManager.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/ui/input/UIActionButton.h"
#include "core/ids/battle.h"
#include "core/math/FloatCompare.h"
#include "engine/graphics/Camera.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

namespace Ombrine::Tools {
// The searches share this buffer, so that a step allocates nothing. None of them calls another, and each
// empties it first.
static Physics::Found s_searchedColliders(64);

// The volumes of a fighter's skills hang on the fighter too. They are made when a skill first needs them, which may
// have been in a guess that only one client has made, so no search may find a fighter by them.
static const Physics::Found& WithoutSkillVolumes()
{
    std::erase_if(s_searchedColliders,
                  [](const Collider* collider) { return collider->object->FindAbove<SkillEffectBase>(); });
    return s_searchedColliders;
}

static const Physics::Found& CollidersAround(Vec3 center, float radius, LayerMask layers)
{
    Physics::OverlapSphere(center, radius, layers, s_searchedColliders);
    return WithoutSkillVolumes();
}

static bool IsAttackableBy(const Actor* source, const Actor* actor)
{
    if (!actor || actor == source || dynamic_cast<const Pet*>(actor) || actor->IsDontTargetState())
        return false;
    if ((actor->IsInvincible() && !actor->IsDown()) || actor->IsBeaten())
        return false;
    return actor->isTargetting && actor->IsActivated() && !actor->IsAllied(source);
}

Actor* FindAttackableTarget(const Actor* source, Vec3 position, float sight)
{
    Actor* chosen = nullptr;
    for (const Collider* collider : CollidersAround(position, sight, AllLayers)) {
        Actor* actor = collider->object->FindAbove<Actor>();
        if (!IsAttackableBy(source, actor))
            continue;
        const float squared = SquaredLength(actor->position() - position);
        if (!chosen || FloatCompare::LessThan(squared, sight * sight) ||
            (FloatCompare::Equal(squared, sight * sight) && actor->currentHp() < chosen->currentHp())) {
            chosen = actor;
            sight = std::sqrt(squared);
        }
    }
    return chosen;
}

BaseEntity* FindNearestTarget(const BaseEntity* source, float sight)
{
    BaseEntity* nearest = nullptr;
    for (const Collider* collider : CollidersAround(source->position(), sight, AllLayers)) {
        BaseEntity* entity = collider->object->FindAbove<BaseEntity>();
        const auto* actor = dynamic_cast<const Actor*>(entity);
        if (!entity || (actor && (actor == source || actor->IsDontTargetState())))
            continue;
        const float squared = SquaredLength(collider->transform->Position() - source->position());
        if (FloatCompare::LessThan(squared, sight * sight)) {
            nearest = entity;
            sight = std::sqrt(squared);
        }
    }
    return nearest;
}

std::vector<Ref<Actor>>& FindActorInRange(const Actor* source, Vec3 pivot, float sight,
                                          std::vector<Ref<Actor>>& targets, int32_t targetLayer)
{
    targets.clear();
    for (const Collider* collider : CollidersAround(pivot, sight, targetLayer)) {
        Actor* actor = collider->object->FindAbove<Actor>();
        if (actor && actor != source && !actor->IsDontTargetState())
            targets.push_back(actor);
    }
    return targets;
}

bool IsTargetInAttackableRange(const BaseEntity* target, const Skill* skill)
{
    return skill && CheckImpactRange(target, skill->FirstSkillImpact());
}

bool CheckImpactRange(const BaseEntity* target, SkillImpactInfo* info)
{
    if (!info)
        return false;
    info->ResetLocalOffset(); // the pivot depends on it
    return CheckImpactRange(target, info->pivot(), info);
}

static const Physics::Found& CollidersInVolume(const SkillImpactInfo& info, Vec3 position)
{
    using enum SkillImpactInfo::Type;
    if (info.m_type == Sphere || info.m_type == Sphere_Center)
        return CollidersAround(position, info.m_radius * 0.7f, info.m_targetLayer);
    s_searchedColliders.clear();
    if (info.m_type == Box || info.m_type == Box_Center)
        Physics::OverlapBox(position, info.m_boxSize * 0.5f, info.transform->Rotation(), info.m_targetLayer,
                            s_searchedColliders);
    return WithoutSkillVolumes();
}

bool CheckImpactRange(const BaseEntity* target, Vec3 position, SkillImpactInfo* info)
{
    if (!info)
        return false;
    info->ResetLocalOffset();
    return std::ranges::any_of(CollidersInVolume(*info, position), [&](const Collider* collider) {
        if (!collider->WorldBounds().Intersects(info->thisCollider()->WorldBounds()))
            return false;
        Actor* actor = collider->object->FindAbove<Actor>();
        return actor && (!target || target->entityID() == actor->entityID()) && CheckImpactCondition(info, actor);
    });
}

bool CheckImpactCondition(const SkillImpactInfo* info, BaseEntity* target)
{
    const auto* actor = dynamic_cast<const Actor*>(target);
    if (!actor || actor->IsDontTargetState())
        return false;
    if (info->assignAttackTargetGroup)
        return info->CheckTargetGroup(target);
    return !actor->IsAllied(info->Owner());
}

bool IsEachOtherIntersects(Actor* lhs, Actor* rhs)
{
    if (!lhs || !rhs || !lhs->ActorCollider() || !rhs->ActorCollider())
        return false;
    Bounds reach = lhs->ActorCollider()->WorldBounds();
    reach.extents = reach.extents * 1.1f;
    return reach.Intersects(rhs->ActorCollider()->WorldBounds());
}

bool CheckAvailableSkill(const Skill* skill)
{
    return skill && skill->IsEndOfCoolTime() && skill->CheckUseGauge();
}

// A follow-up comes only out of its own move, however long its button is held.
bool CheckAvailableSkill(const Actor* actor, AnimationState state)
{
    return state != AnimationState::DerivedSkill && actor && actor->battle &&
           CheckAvailableSkill(actor->battle->GetSkill(state));
}

bool CheckAvailableSkill(const Actor* actor, const UIActionButton* button)
{
    return button && button->isAvailable() && CheckAvailableSkill(actor, button->state);
}

// Whether an evasion has to wait. Once the fighter may walk, it starts at once.
static bool IsTooEarlyToEvade(const Actor& actor, const Skill& skill)
{
    const bool followsNever = skill.IsCombo() && actor.ComboToActionType == ComboToActionType::None;
    return !followsNever && !skill.IsAvailableMoving();
}

void ProcessPreInputAction(Actor* actor, const Skill* currentSkill, const UIActionButton* button)
{
    using enum Ombrine_AnimationState;
    if (!actor || !button || !currentSkill || currentSkill->IsChargingLoop())
        return;
    const AnimationState state = button->state;
    const bool isEvasion = state == Roll || state == Dodge_Up || state == Dodge_Down;
    if (isEvasion ? IsTooEarlyToEvade(*actor, *currentSkill) : state == Guard && !currentSkill->IsGuardCancelTime())
        actor->battle->SetReservedAction(state);
}

float GetLookAtWallDistance(Movement_Direction lookAtDirection, Vec3 position)
{
    const bool isRight = lookAtDirection == Movement_Direction::Right;
    const float wall = isRight ? GameDefine::RightWallPosition : GameDefine::LeftWallPosition;
    return float(Fixed64(wall) - Fixed64(position.x));
}

bool IsPlayableArea(float x)
{
    return FloatCompare::GreaterThan(x, GameDefine::RightWallPosition) &&
           FloatCompare::LessThan(x, GameDefine::LeftWallPosition);
}

Vec3 WorldToScreenPoint(Vec3 worldPos)
{
    if (!GameDefine::gameCamera)
        return {};
    const Vec3 seen = GameDefine::gameCamera->WorldToScreen(worldPos);
    Vec2 point{seen.x, seen.y};
    const UIManager* ui = UIManager::Instance;
    if (ui && ui->m_rootCanvas && ui->m_rootCanvas->mode == Canvas::Mode::Camera)
        if (const RectTransform* root = ui->m_rootCanvas->object->Get<RectTransform>())
            point = root->FromScreen(point, ui->UILayerUICamera()).value_or(point);
    return {point.x, point.y, 0};
}
} // namespace Ombrine::Tools
