#pragma once
#include "battle/skillfx/SkillEffectBase.h"

class AnimationCamera;

// Stages a shot of the animation camera below it: the fighters stand as the shot wants them, and the camera gets the
// picture unless another one has it. Who has the picture differs between the two clients of a duel, so the camera only
// shows, and all that the shot changes in the fight is done here.
class SkillEffectVisual : public SkillEffectBase {
public:
    void OnCreated() override;
    void PreLoad() override;
    void Reset() override;
    void StartEffect() override;
    void EndEffect() override;
    void EndEffectEmpty() override;
    void DeSerialize() override;

    FIELDS_OF(SkillEffectVisual, SkillEffectBase)

private:
    // The timeline's general variable holds this.
    bool& IsStaged() { return m_timeline.boolVariable; }

    void TurnOwner();
    void SetFightersSloped(bool isSloped) const;
    void AttachCamera();
    void DetachCamera();

    Ref<AnimationCamera> animationCamera;
};
