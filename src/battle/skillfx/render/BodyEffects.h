#pragma once
#include "battle/skillfx/SkillEffectBase.h"

// Gives the owner another model preset for good, and plays an animation on the new body. The body carries the hit
// capsule, so a snapshot keeps this effect, and the fighter's record keeps which preset they wear.
class SkillEffectChangePreset : public SkillEffectBase {
public:
    void StartEffect() override;

    // An index beyond the presets does nothing. A negative one applies the first preset that has a mesh.
    int32_t m_presetIndex = 0;

    AnimationState m_playState = AnimationState::Idle; // what the new body plays first
    FIELDS_OF(SkillEffectChangePreset, SkillEffectBase, m_presetIndex, m_playState)
};

// Hides the owner's body, which can still be hit.
class SkillEffectHideRenderObject : public SkillEffectBase, public IMementoExeclude {
public:
    void StartEffect() override;
    void EndEffect() override;

    FIELDS_OF(SkillEffectHideRenderObject, SkillEffectBase)
};

// Shows the mesh of the opposite facing, so that a move is made with the other side of the body. The hit capsule turns
// with it, and so a snapshot keeps this too.
class SkillEffectInvertMesh : public SkillEffectBase {
public:
    void StartEffect() override;
    void EndEffect() override;

    FIELDS_OF(SkillEffectInvertMesh, SkillEffectBase)
};
