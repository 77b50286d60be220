#include "core/presentation/camera/ShakeCamera.h"

#include "core/presentation/camera/GameCameras.h"
#include "core/time/Time.h"
#include "engine/math/Random.h"
#include "engine/scene/SceneObject.h"

REGISTER(ShakeCamera);

static float& SizeOf(Camera& camera)
{
    return camera.orthographic ? camera.orthographicSize : camera.fieldOfView;
}

void ShakeCamera::Shake(const ShakeCameraData& data, std::span<const Ref<Transform>> extras)
{
    if (data.m_curve)
        m_Intensity = *data.m_curve;
    m_fIntenseTweak = data.m_curve ? 1 : data.m_intensity;
    m_fTimeScale = data.m_curve ? 1 : data.m_timeScale;
    m_shakeType = data.m_type;
    m_repeat = data.m_repeat;
    m_isPlaying = true;
    RestoreSize(); // also of those that moved with it so far
    m_extraTransforms.assign(extras.begin(), extras.end());
    Reset();
}

void ShakeCamera::Cancel()
{
    m_repeat = m_isPlaying = false;
    Restore();
    SetExtras();
}

void ShakeCamera::OnCreated()
{
    m_Intensity.keys = {{0, 1}, {0.5f, 1}, {1, 1}};

    // A hit's shake must not allocate.
    m_Intensity.keys.reserve(32);
    m_extraTransforms.reserve(8);
}

void ShakeCamera::OnEnabled()
{
    if (m_bAutoStartOnEnable)
        Shake({.m_type = m_shakeType, .m_intensity = 1, .m_timeScale = 1, .m_repeat = m_repeat});
}

void ShakeCamera::OnFrame()
{
    const float delta = Time::deltaTime();
    if (!m_isPlaying || pause || delta <= 0)
        return;
    if (m_fElapsedTime >= m_fMaxTime)
        return ended.Raise();
    Move(m_Intensity.Evaluate(m_fElapsedTime / m_fTimeScale) * m_fIntenseTweak);
    m_fElapsedTime += delta;
    if (m_fElapsedTime >= m_fMaxTime)
        m_repeat ? Reset() : Restore();
    SetExtras();
}

void ShakeCamera::Reset()
{
    if (!m_Intensity.keys.empty())
        m_fMaxTime = m_Intensity.keys.back().time * m_fTimeScale;
    m_fElapsedTime = m_shakeType == Type::None ? std::numeric_limits<float>::max() : 0;
    RestorePlace();
    RestoreSize();
}

void ShakeCamera::Restore()
{
    RestorePlace();
    RestoreSize();
    ended.Raise();
}

void ShakeCamera::RestorePlace()
{
    transform->SetLocalPosition(GameCameras::restPosition);
    transform->SetLocalRotation({});
}

void ShakeCamera::RestoreSize()
{
    const Ref<Camera> camera = object->Get<Camera>();
    if (!m_fOldSize || !camera)
        return;
    SizeOf(*camera) = *m_fOldSize;
    SetExtras();
    m_fOldSize.reset();
}

void ShakeCamera::Move(float strength)
{
    Random& random = Random::Show;
    const Vec3 rest = GameCameras::restPosition;
    switch (m_shakeType) {
    case Type::Sphere: {
        transform->SetLocalPosition(rest + random.InsideSphere() * strength);
        const auto angle = [&] { return random.Range(-strength, strength) * m_fIntensityRotationRatio; };
        const Vec3 angles{angle(), angle(), angle()};
        return transform->SetLocalRotation(Quat::Euler(angles.x, angles.y, angles.z));
    }
    case Type::Horizontal:
        return transform->SetLocalPosition(rest + transform->Right() * (random.Range(0.0f, 1.0f) * strength));
    case Type::Vertical:
        return transform->SetLocalPosition(rest + transform->Up() * (random.Range(0.0f, 1.0f) * strength));
    case Type::ZoomInOut:
        if (const Ref<Camera> camera = object->Get<Camera>()) {
            if (!m_fOldSize)
                m_fOldSize = SizeOf(*camera);
            SizeOf(*camera) = *m_fOldSize + random.Range(0.0f, 1.0f) * strength;
        }
        return;
    case Type::None: return;
    }
}

void ShakeCamera::SetExtras()
{
    const Ref<Camera> camera = m_fOldSize ? object->Get<Camera>() : nullptr;
    for (const Ref<Transform>& extra : m_extraTransforms) {
        if (!extra)
            continue;
        extra->SetLocalPosition(transform->LocalPosition());
        extra->SetLocalRotation(transform->LocalRotation());
        const Ref<Camera> other = camera ? extra->object->Get<Camera>() : nullptr;
        if (other)
            SizeOf(*other) = SizeOf(*camera);
    }
}
