#pragma once
#include "engine/scene/Component.h"

#include <vector>

// Scales the start size of the particle systems below it along with the UI. The systems of active objects are collected
// on creation. No template has this component yet.
class UIParticleScale : public Component {
public:
    void OnCreated() override;
    void OnFrame() override;

    // The local x scale of this transform's parent is the factor. Without a target nothing is scaled.
    Ref<Transform> m_transTarget;

    FIELDS_OF(UIParticleScale, Component, m_transTarget)

private:
    struct Particles {
        Ref<ParticleSystem> system;
        float startSize;
    };

    std::vector<Particles> m_particleList;

    // The factor that was applied last.
    float m_fScale = 0;
};
