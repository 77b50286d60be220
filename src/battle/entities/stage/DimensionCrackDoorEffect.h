#pragma once
#include "engine/base/Fwd.h"
#include "engine/scene/Component.h"

// A rift in the stage that opens, stays and closes, with one particle effect for each phase. It only draws. No template
// has this component yet.
class DimensionCrackDoorEffect : public Component {
public:
    void OnStarted() override { Rewind(); }

    void OnLateFrame() override;

    // Opens the rift now, without waiting for the player's fighter to come near.
    void SetTypeStartLoop();

    // Shows the open rift for a moment, and closes it.
    void SetTypeLoopEnd();

    void SetType() {}

    Ref<ParticleSystem> m_startParticle;
    Ref<ParticleSystem> m_loopParticle;
    Ref<ParticleSystem> m_endParticle;

    // The rift opens when the fighter is nearer than these metres.
    float m_distance = 3;

    // The seconds that opening and closing take.
    float m_startTime = 0.8f;
    float m_endTime = 0.4f;

    FIELDS_OF(DimensionCrackDoorEffect, Component, m_startParticle, m_loopParticle, m_endParticle, m_distance,
              m_startTime, m_endTime)
    METHODS(DimensionCrackDoorEffect, SetTypeStartLoop, SetTypeLoopEnd, SetType)

private:
    enum class Type { Normal, StartLoop, LoopEnd };

    void UpdateNormalType();
    void UpdateStartLoop();
    void UpdateLoopEnd();
    void Rewind();
    void NextStep();

    // Counts the frame, and tells whether the step has lasted longer than `seconds`.
    bool Elapse(float seconds);

    Type m_type = Type::Normal;
    int32_t m_currentStep = 0;
    float m_elapsedTime = 0;
};
