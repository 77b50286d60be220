#pragma once
#include "engine/scene/Component.h"

// Plays a particle system when an animation event calls OnPlayEffect. No template has this component yet.
class AnimationEventKey : public Component {
public:
    void OnPlayEffect();

    Ref<ParticleSystem> particle;
    FIELDS_OF(AnimationEventKey, Component, particle)
    METHODS(AnimationEventKey, OnPlayEffect)
};
