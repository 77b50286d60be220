#pragma once
#include "engine/Component.h"

// Lets an animation's event start particles.
class AnimationEventKey : public Component {
public:
    void OnPlayEffect();

    Ref<ParticleSystem> particle;
    FIELDS_OF(AnimationEventKey, Component, particle)
    METHODS(AnimationEventKey, OnPlayEffect)
};
