#pragma once
#include "engine/scene/SceneObject.h"

// Shows a count as a ring of particles, such as the charges that a fighter has left. No template has this component
// yet.
class ParticleFormation : public Component {
public:
    // Spreads this many particles evenly over the ring. A negative count is ignored.
    void ActiveParticleCount(int32_t activeCount);

    void OnFrame() override;

    // Nothing calls these yet.

    void AllDisableParticle();

    // Fills the ring one particle after another, up to `activeCount` in `time` seconds.
    void RecoveryEffect(float time, int32_t activeCount);

    std::vector<Ref<SceneObject>> m_particleList; // the ring's particles, in order

    // Plays where the first particle vanishes when the count falls, unless it falls to 0.
    Ref<SceneObject> m_ExtinctionParticle;

    int32_t count = 0; // how many show now
    FIELDS_OF(ParticleFormation, Component, m_particleList, m_ExtinctionParticle, count)

private:
    void PlayExtinction(const Transform& particle);
    void Recover();

    bool isExtinction = false;
    float remainRecoveryTime = 0; // seconds since the last particle came back
    float recoveryTime = 0;       // seconds for each particle
    int32_t recoveryCount = 0;
    int32_t activeRecoveryCount = 0;
};

// Replays particle systems at its start and on an event of the object's animation. No template has this component yet.
class ParticleObject : public Component {
public:
    void OnStarted() override { PlayParticle(); }

    void PlayParticle();
    void OnEventFromAnimation();

    std::vector<Ref<ParticleSystem>> m_particleList;
    int32_t m_objectIndex = 0; // the game doesn't read this

    // The number of events that are still to be ignored.
    float m_nTargetFloor = 0;

    FIELDS_OF(ParticleObject, Component, m_particleList, m_objectIndex, m_nTargetFloor)
    METHODS(ParticleObject, PlayParticle, OnEventFromAnimation)
};
