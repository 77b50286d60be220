#pragma once
#include "core/ids.h"
#include "engine/Component.h"
#include "engine/Curve.h"
#include "engine/Event.h"

#include <optional>
#include <span>

// What a hit or an effect asks for.
struct ShakeCameraData {
    std::optional<ShakeCameraManager_ShakeOrigin> m_origin;
    ShakeCamera_Type m_type{};
    const AnimationCurve* m_curve = nullptr; // strength over seconds; with one, the next two don't count
    float m_intensity = 0;                   // factor of the curve that the camera has
    float m_timeScale = 0;                   // and how much longer than that one it lasts
    bool m_repeat = false;
};

// Shakes the camera on its object, or the object alone when there is none.
class ShakeCamera : public Component {
public:
    using Type = ids::ShakeCamera_Type;

    // `extras` move with it: transforms of other cameras.
    void Shake(const ShakeCameraData& data, std::span<const Ref<Transform>> extras = {});
    void Cancel();

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;

    void OnDisabled() override { RestoreSize(); } // only pauses it, but others take over the camera

    Event<> ended; // in every frame from its end on, as long as it is enabled
    bool pause = false;

    Type m_shakeType = Type::None;
    float m_fIntensityRotationRatio = 0.5f; // degrees per unit of a sphere shake
    bool m_bAutoStartOnEnable = false, m_repeat = false;
    AnimationCurve m_Intensity; // over seconds; begins flat, whatever the template has
    FIELDS_OF(ShakeCamera, Component, m_Intensity, m_shakeType, m_fIntensityRotationRatio, m_bAutoStartOnEnable,
              m_repeat, pause)

private:
    void Reset();
    void Restore();
    void RestorePlace();
    void RestoreSize();
    void Move(float strength);
    void SetExtras();

    float m_fIntenseTweak = 1, m_fTimeScale = 1;
    float m_fMaxTime = 0, m_fElapsedTime = std::numeric_limits<float>::max();
    bool m_isPlaying = false;        // stays set when it has run out
    std::optional<float> m_fOldSize; // of the camera, while a shake changes it
    std::vector<Ref<Transform>> m_extraTransforms;
};
