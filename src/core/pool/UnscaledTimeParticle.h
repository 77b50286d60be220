#pragma once
#include "engine/Component.h"

#include <vector>

// On an effect: its particles move on while slow motion holds up the rest.
class UnscaledTimeParticle : public Component {
public:
    void OnStarted() override;
    void OnFrame() override;
    FIELDS_OF(UnscaledTimeParticle, Component)

private:
    std::vector<Ref<ParticleSystem>> particles;
};
