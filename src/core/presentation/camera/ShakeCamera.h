#pragma once
#include "core/ids.h"
#include "core/ids/core.h"
#include "engine/base/Event.h"
#include "engine/math/Curve.h"
#include "engine/scene/Component.h"

#include <optional>
#include <span>

// Describes the camera shake that a hit or an effect asks for.
struct ShakeCameraData {
    // Decides the shake's priority. ShakeCameraManager ignores a request that has no origin.
    std::optional<ShakeCameraManager_ShakeOrigin> m_origin;

    ShakeCamera_Type m_type{};

    // Maps seconds to strength. When set, it replaces the camera's curve, also for later shakes, and m_intensity and
    // m_timeScale are ignored. Shake copies the curve.
    const AnimationCurve* m_curve = nullptr;

    // Multiplies the strength of the camera's present curve.
    float m_intensity = 0;

    // Multiplies the duration of the camera's present curve.
    float m_timeScale = 0;

    bool m_repeat = false;
};

// Shakes its object around GameCameras::restPosition. A ZoomInOut shake changes the field of view or orthographic size
// instead, and needs a camera on the object. Shakes run on scaled time.
class ShakeCamera : public Component {
public:
    using Type = ids::ShakeCamera_Type;

    // Starts a shake in place of the running one. `extras` are the transforms of other cameras that shake along.
    void Shake(const ShakeCameraData& data, std::span<const Ref<Transform>> extras = {});

    // Stops the shake, puts the camera and the extras back at rest, and raises `ended`.
    void Cancel();

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;

    // Disabling only pauses the shake. The camera's size is restored, because another shake may take over the camera.
    void OnDisabled() override { RestoreSize(); }

    // Raised by Cancel and when a shake runs out. After a shake has run out, it is raised again in every frame for as
    // long as the component is enabled and not paused.
    Event<> ended;

    bool pause = false; // holds the shake where it is

    Type m_shakeType = Type::None;

    // The largest rotation of a Sphere shake, in degrees per unit of strength.
    float m_fIntensityRotationRatio = 0.5f;

    bool m_bAutoStartOnEnable = false; // shakes with m_shakeType whenever it is enabled
    bool m_repeat = false;             // starts over at the end, until Cancel

    // Maps seconds to strength. OnCreated replaces the template's curve with a constant 1 that lasts one second.
    AnimationCurve m_Intensity;

    FIELDS_OF(ShakeCamera, Component, m_Intensity, m_shakeType, m_fIntensityRotationRatio, m_bAutoStartOnEnable,
              m_repeat, pause)

private:
    void Reset();
    void Restore();
    void RestorePlace();
    void RestoreSize();
    void Move(float strength);
    void SetExtras();

    float m_fIntenseTweak = 1;
    float m_fTimeScale = 1;
    float m_fMaxTime = 0;
    float m_fElapsedTime = std::numeric_limits<float>::max();

    // Stays true after the shake has run out. Only Cancel clears it.
    bool m_isPlaying = false;

    // The camera's field of view or orthographic size to go back to. Set only while a ZoomInOut shake changes it.
    std::optional<float> m_fOldSize;

    std::vector<Ref<Transform>> m_extraTransforms;
};
