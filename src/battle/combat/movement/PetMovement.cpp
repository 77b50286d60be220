#include "battle/combat/movement/PetMovement.h"

#include "app/services/GameDefine.h"
#include "battle/entities/fighter/Pet.h"
#include "core/math/FloatCompare.h"
#include "core/scene/ToolsModels.h"
#include "core/text/StringDefine.h"
#include "engine/physics/Physics.h"
#include "engine/system/Clock.h"

REGISTER(PetMovement);

void PetMovement::Initialize(int64_t ownerId)
{
    m_ownerID.Set(ownerId);
    m_velocity = {};
    m_state.instantAccel = {};
    m_state.lastPosition = position();
    SetRootSlope(true, false);
}

void PetMovement::SetOwner(Actor* owner, Pet* pet)
{
    m_owner = owner;
    m_pet = pet;
}

void PetMovement::SetMoveFactor(bool useNormalFactor, float factor)
{
    m_useNormalFactor = useNormalFactor;
    m_currentFactor = factor;
}

void PetMovement::SetPositionForce(Vec3 position)
{
    SetPosition(position);
    m_state.lastPosition = position;
}

void PetMovement::SetRotation(Quat rotation)
{
    transform->SetRotation(rotation);
}

bool PetMovement::isGrounded() const
{
    const auto ground = static_cast<LayerMask>(GameDefine::LayerMask::Ground);
    return FloatCompare::LessThan(m_velocity.y, 0) && Physics::Raycast(position(), {0, -1, 0}, 0.3f, ground);
}

bool PetMovement::isStopped() const
{
    return FloatCompare::LessThan(SquaredLength(m_velocity), 0.0001f);
}

Vec3 PetMovement::TargetPosition() const
{
    if (!m_owner)
        return position();

    // A change of the owner's body leaves the old one there, switched off.
    const bool isFound = m_moveTrans && m_moveTargetTrans && m_moveTrans->object->IsActiveInHierarchy();
    if (!isFound && !m_moveTarget.empty()) {
        m_moveTrans = Ombrine::Tools::FindChild(m_owner->transform, m_moveTarget);
        m_moveTargetTrans = Ombrine::Tools::FindInParents(m_moveTrans, StringDefine::ActorTranslate);
    }
    if (m_moveTrans && m_moveTargetTrans)
        return m_moveTrans->Position() - m_moveTargetTrans->Position() + m_owner->position();

    // Without a node to follow, the pet hovers above and behind the head.
    const Vec3 head = m_owner->HeadNode ? m_owner->HeadNode->Position() : m_owner->position();
    return head + (m_owner->transform->Up() - m_owner->transform->Forward()) * 0.7f;
}

void PetMovement::Translate()
{
    if (!m_owner)
        return;
    if (m_state.EnableMovement || IsPlayingAnim)
        Follow();
    SetInstantAccel(position() - m_state.lastPosition);
    if (m_pet && m_pet->m_checkCollisionWall)
        CheckCollision();
    m_state.lastPosition = position();
}

void PetMovement::Follow()
{
    const float time = m_useNormalFactor ? m_normalFactor : m_currentFactor;
    const Vec3 target = TargetPosition();
    Vec3 place = position();
    for (float Vec3::* axis : {&Vec3::x, &Vec3::y, &Vec3::z})
        place.*axis = SmoothDamp(place.*axis, target.*axis, m_velocity.*axis, time, Clock::Delta());
    if (m_pet && m_pet->m_isHoldGround)
        place.y = 0;
    WritePosition(place);
}

void PetMovement::CheckCollision()
{
    if (SquaredLength(position() - m_state.lastPosition) >= NegligibleSquaredLength)
        CheckCollisionAndFixed(m_state.lastPosition, instantAccel(), Length(instantAccel()), wallLayer());
}

void PetMovement::CheckCollisionAndFixed(Vec3 start, Vec3 direction, float distance, int32_t layerMask)
{
    if (!m_owner)
        return;
    const Vec3 heading = Normalize(direction);
    bool isBlocked = false;
    for (const RayHit& hit : Physics::RaycastAll(start, heading, distance + m_collisionMargin, layerMask)) {
        const Vec3 wallFront = hit.collider->transform->Forward();
        const bool runsAlongFight =
            FloatCompare::LessOrEqualTo(std::abs(Dot(wallFront, m_owner->transform->Forward())), 0.1f);
        if (runsAlongFight)
            continue;
        if (!FloatCompare::LessThan(Dot(wallFront, heading), 0))
            return;
        isBlocked = true;
    }
    if (!isBlocked)
        return;
    Vec3 place = position();
    if (FloatCompare::NotEqual(direction.x, 0))
        place.x = m_state.lastPosition.x;
    if (FloatCompare::NotEqual(direction.z, 0))
        place.z = m_state.lastPosition.z;
    WritePosition(place);
}
