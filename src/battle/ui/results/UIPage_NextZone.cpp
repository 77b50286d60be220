#include "battle/ui/results/UIPage_NextZone.h"

#include "engine/animation/AnimationClip.h"
#include "engine/scene/SceneObject.h"

REGISTER(UIPage_NextZone);

void UIPage_NextZone::Initialize()
{
    UIBase::Initialize();
    m_zoneStartAni->object->SetActive(false);
    m_zoneEndAni->object->SetActive(false);
    m_playAni = false;
}

void UIPage_NextZone::OnFrame()
{
    if (!m_playAni || !m_currentAni || m_currentAni->now.layers[0].time < 1)
        return;
    m_currentAni = nullptr;
    m_playAni = false;
    SetActive(false);
}

// --- Nothing calls these yet ---

void UIPage_NextZone::FadeOutAnimator()
{
    Play(*m_zoneStartAni, *m_zoneEndAni);
    m_currentAni = nullptr;
}

void UIPage_NextZone::FadeInAnimator()
{
    Play(*m_zoneEndAni, *m_zoneStartAni);
    m_currentAni = m_zoneEndAni;
}

void UIPage_NextZone::Play(Animator& shown, Animator& hidden)
{
    hidden.object->SetActive(false);
    shown.object->SetActive(true);
    shown.Rebind();
    shown.Update(0);
    m_playAni = true;
}

float UIPage_NextZone::AnimatorLength() const
{
    const Ref<AnimationClip> clip = m_zoneStartAni->CurrentClip();
    return clip ? clip->length : 0;
}
