#pragma once
#include "engine/scene/Component.h"

#include <vector>

// Simulates an effect's particles at the animation speed of the fighter that owns the effect. Particles below an
// UnscaledTimeParticle are left alone. The code that spawns the effect sets the public members. No template has this
// component yet.
class AnimatorUpdateModeParticle : public Component {
public:
    void OnStarted() override;
    void OnFrame() override;

    // The owner's animator. Without one, this component does nothing.
    Ref<Animator> TargetAnimator;

    // When false, the particles use the owner's clock but ignore its animation speed.
    // OnStarted sets this to true, so only a value that is set after the start holds.
    bool ApplyOwnerAnimationSpeed = true;

    // When true, the effect's own animator also takes the owner's update mode and speed.
    bool ApplyOwnerAnimatorInfo = false;

    FIELDS_OF(AnimatorUpdateModeParticle, Component)

private:
    std::vector<Ref<ParticleSystem>> m_particles;
    Ref<Animator> m_animator;
};
