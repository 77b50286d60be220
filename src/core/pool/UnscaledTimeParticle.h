#pragma once
#include "engine/scene/Component.h"

#include <vector>

// Put this on an effect to keep its particles at full speed during slow motion. The component drives the particle
// systems that it finds below its object when it starts. No template has this component yet.
class UnscaledTimeParticle : public Component {
public:
    void OnStarted() override;
    void OnFrame() override;
    FIELDS_OF(UnscaledTimeParticle, Component)

private:
    std::vector<Ref<ParticleSystem>> particles;
};
