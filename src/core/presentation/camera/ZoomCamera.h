#pragma once
#include "core/ids.h"
#include "core/ids/core.h"
#include "engine/scene/Component.h"

// Describes the camera zoom that a hit or an effect asks for.
struct ZoomSettings {
    ZoomCamera_Type zoomType = ZoomCamera_Type::NoTarget;
    ZoomCamera_MoveType moveType = ZoomCamera_MoveType::E03_Linear;
    ZoomCamera_MoveType returnType = ZoomCamera_MoveType::E03_Linear;

    // The change of the field of view, in degrees. A negative value zooms in.
    float targetFOV = 0;

    float moveTime = 1;   // seconds
    float remainTime = 0; // seconds
    float returnTime = 0; // seconds
    Ref<Transform> target;

    // When true, the zoom runs on scaled time, so slow motion slows it too.
    bool isTimeScaled = false;
};

// Changes the field of view of the game's cameras in three phases: move, remain and return. It doesn't advance by
// itself: the battle camera calls UpdateZoomCamera. Its object must have a Camera.
class ZoomCamera : public Component {
public:
    using State = ids::ZoomCamera_State;
    using Type = ids::ZoomCamera_Type;
    using MoveType = ids::ZoomCamera_MoveType;

    // Zooms in on `target` to half the original field of view within a second, and stays there until Stop.
    void Zoom(Transform* target);

    // Starts a zoom from the present field of view, in place of the running one. `fovPercentage` multiplies the
    // settings' targetFOV, so 1 is the full change. `useFocus` forces the type CharacterBone.
    void Zoom(const ZoomSettings& settings, float fovPercentage, bool useFocus);

    // Ends the zoom and restores the original field of view at once.
    void Stop();

    // Advances the zoom by this frame's scaled or unscaled time, as the settings ask.
    void UpdateZoomCamera();

    // Advances the zoom by `delta` seconds, but never beyond the end of the running phase.
    void UpdateZoomCamera(float delta);

    void SetTimeScaleEnable(bool enable) { m_bTimeScaled = enable; }

    bool IsRunning() const { return m_eState != State::None && m_eState != State::End; }

    bool IsFocusing() const { return IsRunning() && m_eFocusType == Type::CharacterBone; }

    // Returns the field of view that the zoom is heading for, in degrees.
    float TargetFOV() const { return m_fDestFOV; }

    Transform* Target() const { return m_target; }

    void OnCreated() override;

    bool pause = false; // holds the zoom where it is
    FIELDS_OF(ZoomCamera, Component, pause)

private:
    void ChangeState(State state);
    void ApplyMoveType(MoveType type);

    State m_eState = State::None;
    Type m_eFocusType = Type::NoTarget;
    MoveType m_eMoveType{};
    MoveType m_eReturnType{};

    // The easing function of the running phase.
    float (*m_lerpFOV)(float from, float to, float t) = nullptr;

    // The camera's field of view when this component was created. Every zoom returns to it.
    float m_fOriginFOV = 0;

    float m_fSourceFOV = 0;
    float m_fDestFOV = 0;
    float m_fElapsedTime = 0; // seconds into the running phase
    float m_fTargetTime = 0;  // seconds that the running phase lasts
    float m_fMoveTime = 0;
    float m_fRemainTime = 0;
    float m_fReturnTime = 0;
    bool m_bTimeScaled = false;
    Ref<Camera> m_camera;
    Ref<Transform> m_target;
};
