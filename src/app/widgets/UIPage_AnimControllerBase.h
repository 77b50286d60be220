#pragma once
#include "app/ui/UIBase.h"

// The base of a page that plays one animation, whose events report its start and its end. No page derives from this
// class yet.
class UIPage_AnimControllerBase : public UIBase {
public:
    void Initialize() override;

    void ActionStart() { m_IsPlayAnimation = true; }

    // Also freezes the animator.
    void ActionEnd();

    // Nothing calls this yet.
    bool IsPlayAnimation() const { return m_IsPlayAnimation; }

protected:
    bool m_IsPlayAnimation = false;
    std::string szAnimName;
    Ref<Animator> m_Animator;
    Ref<AnimationClip> m_AnimationClip;

public:
    FIELDS_OF(UIPage_AnimControllerBase, UIBase, m_AnimationClip)
    METHODS(UIPage_AnimControllerBase, ActionStart, ActionEnd)
};
