#include "battle/ui/cameras/FollowCamera.h"

#include "app/services/GameDefine.h"
#include "battle/combat/movement/PathMoveController.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Team.h"
#include "core/time/Time.h"
#include "engine/display/Display.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/system/Application.h"
#include "engine/system/Input.h"

REGISTER(FollowCamera);

void FollowCamera::OnCreated()
{
    m_Camera = transform->Find("Camera");
    if (m_Camera)
        GameDefine::gameCamera = m_Camera->object->Get<engine::Camera>();
}

void FollowCamera::OnLateFrame()
{
    if (Input::IsHeld(Key{'y'}))
        SetCameraType(false);
    else if (Input::IsHeld(Key{'t'}))
        SetCameraType(true);
    if (!m_bInitialize || m_viewChange.IsRunning() || !m_cTargetTeam || !m_Camera)
        return;
    if (const Character* fighter = m_cTargetTeam->activeCharacter())
        Follow(*fighter);
}

void FollowCamera::Follow(const Character& fighter)
{
    const float dt = Time::deltaTime();
    const Vec3 position = fighter.transform->Position();
    if (SquaredLength(position - transform->Position()) > SquaredLength(m_relativePos))
        m_followPos = position;
    m_targetPos = Lerp(m_targetPos, m_followPos, dt * moveSpeed);
    if (const PathMoveController* path = fighter.object->Get<PathMoveController>())
        m_targetRot = Slerp(m_targetRot, Quat::Look(path->PathDir()), dt * rotSpeed);
    transform->SetPosition(m_targetPos + m_relativePos);
    transform->SetRotation(m_targetRot * m_relativeRot);

    const Quat towardsFighter = Quat::Look(Normalize(position - m_Camera->Position()));
    m_Camera->SetRotation(Slerp(m_Camera->Rotation(), towardsFighter, dt * rotSpeed));
}

void FollowCamera::SetCameraType(bool isBattle)
{
    if (!m_viewChange.IsRunning())
        m_viewChange = StartRoutine(ChangeView(transform->Find(isBattle ? "BattlePos" : "MovePos")));
}

Routine FollowCamera::ChangeView(Ref<Transform> place)
{
    while (m_Camera && place) {
        const float step = Time::deltaTime() * 5;
        m_Camera->SetLocalPosition(Lerp(m_Camera->LocalPosition(), place->LocalPosition(), step));
        m_Camera->SetRotation(Lerp(m_Camera->Rotation(), place->Rotation(), step));
        if (Length(m_Camera->LocalPosition() - place->LocalPosition()) < 0.1f)
            co_return;
        co_await NextFrame();
    }
}

void FollowCamera::OnOverlay()
{
    const float bottom = Application::Machine().height - 200.0f;
    if (Display::Button({100, bottom, 100, 100}, "Move"))
        SetCameraType(false);
    if (Display::Button({200, bottom, 100, 100}, "Attack"))
        SetCameraType(true);
}

// --- Nothing calls these yet ---

void FollowCamera::SetTarget(const Team* team)
{
    m_cTargetTeam = team;
    m_relativePos = transform->LocalPosition();
    m_relativeRot = transform->LocalRotation();
    m_bInitialize = true;
}
