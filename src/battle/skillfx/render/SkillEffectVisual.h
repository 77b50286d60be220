#pragma once
#include "battle/skillfx/SkillEffectBase.h"

class AnimationCamera;

// Hands the picture to the animation camera below it, unless another one has it already.
class SkillEffectVisual : public SkillEffectBase {
public:
    void OnCreated() override;
    void StartEffect() override;
    void EndEffect() override;
    void EndEffectEmpty() override;

    FIELDS_OF(SkillEffectVisual, SkillEffectBase)

private:
    void DetachCamera();

    Ref<AnimationCamera> animationCamera;
};
