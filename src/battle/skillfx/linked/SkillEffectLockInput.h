#pragma once
#include "battle/skillfx/SkillEffectBase.h"

// Marks the part of a skill in which the pad is meant to be locked. The fighter's states do the locking, so the effect
// itself changes nothing.
class SkillEffectLockInput : public SkillEffectBase {
public:
    void OnCreated() override;
    void Release() override;

    FIELDS_OF(SkillEffectLockInput, SkillEffectBase)

private:
    Ref<UIView_Controller> m_cController;
};
