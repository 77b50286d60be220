#pragma once
#include "engine/Component.h"

#include <vector>

// Lets particles run as fast as the fighter that they belong to. Whoever makes the effect sets the three.
class AnimatorUpdateModeParticle : public Component {
public:
    void OnStarted() override;
    void OnFrame() override;

    Ref<Animator> TargetAnimator; // the fighter's
    bool ApplyOwnerAnimationSpeed = true;
    bool ApplyOwnerAnimatorInfo = false; // the effect's own animator runs like it, too
    FIELDS_OF(AnimatorUpdateModeParticle, Component)

private:
    std::vector<Ref<ParticleSystem>> m_particles;
    Ref<Animator> m_animator;
};
