#pragma once
#include "engine/Component.h"

#include <vector>

// Makes particles as large as the part of the interface in which they lie.
class UIParticleScale : public Component {
public:
    void OnCreated() override;
    void OnFrame() override;

    Ref<Transform> m_transTarget; // its parent's scale counts
    FIELDS_OF(UIParticleScale, Component, m_transTarget)

private:
    struct Particles {
        Ref<ParticleSystem> system;
        float startSize;
    };

    std::vector<Particles> m_particleList;
    float m_fScale = 0;
};
