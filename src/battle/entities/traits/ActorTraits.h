#pragma once
// The small traits that act on an actor's body or on the camera.
#include "battle/entities/traits/Traits.h"

// Flashes the rim light for a tenth of a second.
class ActorOnHitColor : public IOnDamageHitColor {
public:
    void HitColor(Actor* actor) override;
};

// Stops the actor's animation and movement. A freeze may turn into an input hold, in which the body moves again.
class ActorFreezeState : public IOnFreezeState {
public:
    void ApplyFreeze(Actor* mine) override;
    void TransitionFreeze(Actor* mine) override;
    void ReleaseFreeze(Actor* mine) override;
    void ReleaseInputHold(Actor* mine) override;
};

// Swaps the materials and textures that must not look mirrored.
class ActorDirectionChange : public IDirectionChange {
public:
    void DirectionChange(Movement_Direction dir, MovingEntity* entity) override;
};

// Passes a change of model preset on to the effects of the actor's skills and animations.
class ActorPresetChange : public IPresetChange {
public:
    void PresetChange(Actor* owner, int32_t prevIndex, int32_t curIndex) override;
};

// Shakes the current battle camera.
class ActorShakeCamera : public IShakeCamera {
public:
    void ShakeCamera(ShakeCamera_Type type, const AnimationCurve& curve) override;
};

// Zooms the current battle camera, for the hits that ask for it.
class ActorZoomCamera : public IZoomCamera {
public:
    void ZoomCamera(SkillImpactInfo* impactInfo) override;
};
