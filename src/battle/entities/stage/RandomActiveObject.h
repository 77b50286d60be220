#pragma once
#include "engine/scene/SceneObject.h"

// Shows an object now and then at a random place near the local fighter, such as a flash of lightning. No template has
// this component yet.
class RandomActiveObject : public Component {
public:
    void OnCreated() override;

    void OnStarted() override { Reset(); }

    void OnFrame() override;
    void OnDisabled() override;

    // Hides the target and begins a new wait.
    void Reset();

    void SetPosition();
    void SetTargetActive(bool isActive);

    Ref<SceneObject> m_target;
    float m_minRandomTime = 0; // seconds
    float m_maxRandomTime = 0; // seconds

    // The seconds for which the target shows. A particle system on the target replaces them with its duration.
    float m_disableTime = 0;

    // How far the place may lie from the fighter along x and z, and above the ground.
    Vec3 m_rangePos;

    FIELDS_OF(RandomActiveObject, Component, m_target, m_minRandomTime, m_maxRandomTime, m_disableTime, m_rangePos)

private:
    Routine ActiveProcess();

    Vec3 m_targetPosition;
    float m_AugmentTime = 0; // seconds waited
    float m_randomTime = 0;  // seconds to wait
    bool m_isWorking = false;
};
