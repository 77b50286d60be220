#pragma once
#include "app/ui/UIBase.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Child.h"

// The transition between two zones of a stage: one animation covers the screen, and the other uncovers it. Nothing
// shows this yet.
class UIPage_NextZone : public UIBase {
public:
    void Initialize() override;
    void OnFrame() override;

    // Nothing calls these yet.

    // The page stays up after this animation.
    void FadeOutAnimator();

    // The page closes after this animation.
    void FadeInAnimator();

    // The seconds that the covering animation takes.
    float AnimatorLength() const;

    Child<Animator> m_zoneStartAni;
    Child<Animator> m_zoneEndAni;
    FIELDS_OF(UIPage_NextZone, UIBase, m_zoneStartAni, m_zoneEndAni)

private:
    void Play(Animator& shown, Animator& hidden);

    // The animator at whose end the page closes, or null.
    Ref<Animator> m_currentAni;
    bool m_playAni = false;
};
