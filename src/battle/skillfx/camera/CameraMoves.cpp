#include "battle/skillfx/camera/CameraMoves.h"

#include "battle/combat/controllers/Battle.h"
#include "battle/combat/managers/CameraManager.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/visuals/ShownEffects.h"
#include "battle/ui/cameras/InGameCameraVS.h"
#include "core/ids/core.h"
#include "engine/system/Clock.h"

#include <algorithm>

REGISTER(SkillEffectCameraMovement);
REGISTER(SkillEffectCameraPath);
REGISTER(SkillEffectCameraShake);

void SkillEffectCameraMovement::Release()
{
    SkillEffectBase::Release();
    root = nullptr;
    cameraComponent = nullptr;
}

void SkillEffectCameraMovement::StartEffect()
{
    CameraManager* cameras = CameraManager::Instance();
    GameCameraBase* rig = cameras->Current();
    const Actor* owner = Owner();
    root = nullptr;
    if (!rig || !owner)
        return;
    elapsedTime = 0;
    cameras->pauseUpdateIngameCamera = true;
    root = rig->transform.Get();
    startPosition = root->Position();
    startRotation = root->Rotation();

    const Vec3 ownerPosition = owner->transform->Position();
    targetRotation = offsetRotation;
    targetPosition = ownerPosition + offsetPosition;
    if (!owner->Target())
        return;
    if (ownerPosition.x > owner->Target()->transform->Position().x) {
        targetPosition.x = ownerPosition.x - offsetPosition.x;
        targetRotation.y = -targetRotation.y;
    }
    cameraComponent = rig->object->Get<InGameCameraVS>();
}

void SkillEffectCameraMovement::UpdateEffect()
{
    // The versus camera frames the shot as if the fighters stood this far apart.
    constexpr float framedDistance = 4;

    if (!root)
        return;
    elapsedTime += Clock::Delta();
    const float progress = moveTime == 0 ? 1 : elapsedTime / moveTime;
    root->SetPosition(Lerp(startPosition, targetPosition, progress));
    root->SetRotation(Lerp(startRotation, Quat::Euler(targetRotation.x, targetRotation.y, targetRotation.z), progress));
    if (cameraComponent)
        cameraComponent->UpdateCamera(framedDistance);
}

// Returns the place on a Catmull-Rom spline through the points, which reaches them at even steps of `progress`.
static Vec3 PlaceOnCameraPath(const std::vector<Vec3>& points, float progress)
{
    const size_t last = points.size() - 1;
    if (last == 0 || progress >= 1)
        return points.back();
    const size_t index = std::min(size_t(progress * last), last - 1);
    const float t = progress * last - index;
    const Vec3 from = points[index];
    const Vec3 to = points[index + 1];
    const Vec3 leaving = index > 0 ? (to - points[index - 1]) / 2 : to - from;
    const Vec3 arriving = index + 1 < last ? (points[index + 2] - from) / 2 : to - from;
    return Mix(from, to, t * t * (3 - 2 * t)) + (leaving * (1 - t) - arriving * t) * (t * (1 - t));
}

void SkillEffectCameraPath::OnCreated()
{
    SkillEffectBase::OnCreated();
    m_points.reserve(m_path.size());
}

void SkillEffectCameraPath::StartEffect()
{
    // A period shorter than any frame makes a call in each.
    constexpr double everyFrame = 1e-4;

    m_flight.Stop();
    m_points.clear();
    for (const Transform* point : m_path)
        if (point)
            m_points.push_back(point->Position());
    if (m_points.empty())
        return;
    PlaceCamera(0);
    m_startTime = Clock::Time();
    m_flight = After(0, [this] { Fly(); }, everyFrame);
}

void SkillEffectCameraPath::Fly()
{
    const float progress = m_fTime > 0 ? float(Clock::Time() - m_startTime) / m_fTime : 1;
    PlaceCamera(progress);
    if (progress >= 1)
        m_flight.Stop();
}

void SkillEffectCameraPath::PlaceCamera(float progress)
{
    if (!m_camera)
        return;
    m_camera->SetPosition(PlaceOnCameraPath(m_points, progress));
    if (m_lookat)
        m_camera->LookAt(m_lookat->Position());
}

void SkillEffectCameraShake::StartEffect()
{
    if (Owner() && Battle::UseCameraEffect(GetSkill()) && !ShownEffects::IsShownAgain(*this, ShownEffects::Kind::Start))
        CameraManager::Instance()->ShakeCamera(ShakeCameraManager_ShakeOrigin::SkillEffect, m_shakeType, m_curve);
}
