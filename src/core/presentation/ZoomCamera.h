#pragma once
#include "core/ids.h"
#include "engine/Component.h"

// How a hit or an effect wants the camera to zoom.
struct ZoomSettings {
    ZoomCamera_Type zoomType = ZoomCamera_Type::NoTarget;
    ZoomCamera_MoveType moveType = ZoomCamera_MoveType::E03_Linear, returnType = ZoomCamera_MoveType::E03_Linear;
    float targetFOV = 0;                                // degrees beyond the camera's own field of view
    float moveTime = 1, remainTime = 0, returnTime = 0; // seconds
    Ref<Transform> target;
    bool isTimeScaled = false; // on the game's clock; else slow motion doesn't matter
};

// Changes the field of view of the game's cameras for a while: there, hold, and back. The battle camera steps it.
class ZoomCamera : public Component {
public:
    using State = ids::ZoomCamera_State;
    using Type = ids::ZoomCamera_Type;
    using MoveType = ids::ZoomCamera_MoveType;

    void Zoom(Transform* target); // to half the field of view, until Stop
    void Zoom(const ZoomSettings& settings, float fovPercentage, bool useFocus);
    void Stop();
    void UpdateZoomCamera();
    void UpdateZoomCamera(float delta);

    void SetTimeScaleEnable(bool enable) { m_bTimeScaled = enable; }

    bool IsRunning() const { return m_eState != State::None && m_eState != State::End; }

    bool IsFocusing() const { return IsRunning() && m_eFocusType == Type::CharacterBone; }

    float TargetFOV() const { return m_fDestFOV; }

    Transform* Target() const { return m_target; }

    void OnCreated() override;

    bool pause = false;
    FIELDS_OF(ZoomCamera, Component, pause)

private:
    void ChangeState(State state);
    void ApplyMoveType(MoveType type);

    State m_eState = State::None;
    Type m_eFocusType = Type::NoTarget;
    MoveType m_eMoveType{}, m_eReturnType{};
    float (*m_lerpFOV)(float from, float to, float t) = nullptr; // of the running phase
    float m_fOriginFOV = 0, m_fSourceFOV = 0, m_fDestFOV = 0;
    float m_fElapsedTime = 0, m_fTargetTime = 0; // of the running phase
    float m_fMoveTime = 0, m_fRemainTime = 0, m_fReturnTime = 0;
    bool m_bTimeScaled = false;
    Ref<Camera> m_camera;
    Ref<Transform> m_target;
};
