#include "app/widgets/UIPage_AnimControllerBase.h"

#include "engine/animation/AnimationClip.h"
#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"

REGISTER(UIPage_AnimControllerBase);

void UIPage_AnimControllerBase::Initialize()
{
    UIBase::Initialize();
    m_Animator = object->Get<Animator>();
    szAnimName = m_AnimationClip ? m_AnimationClip->name : "";
}

void UIPage_AnimControllerBase::ActionEnd()
{
    if (m_Animator)
        m_Animator->now.speed = 0;
    m_IsPlayAnimation = false;
}
