#pragma once
#include "app/ui/Then.h"
#include "engine/scene/Component.h"

// Drives the tweens of one group, on its object and below, as one.
class TweenReset : public Component {
public:
    // Plays every tween from its beginning.
    void Reset();

    // Stops the tweens at their beginning.
    void ResetEnabledFalse();

    // Stops waiting for the present play.
    void RemoveCallBack();

    void OnEnabled() override;

    // Nothing calls these yet.

    // Stops the tweens at their end.
    void ResetToEnd();

    void PlayReverse();

    void PlayForward() { Reset(); }

    // `finished` runs when all tweens of a later play have ended. Tweens that repeat are not waited for, and if there
    // are no others it never runs.
    void SetOnFinishedAnimationListener(Then<> finished) { m_allTweenFinishedCallback = std::move(finished); }

    int32_t tweenGroup = 0;        // the `group` of the tweens that it drives
    bool resetWhenOnEnable = true; // plays them whenever it is enabled
    FIELDS_OF(TweenReset, Component, tweenGroup, resetWhenOnEnable)

private:
    std::vector<Tween*> Group();
    void Play(bool forward);

    // Is filled on first use.
    std::optional<std::vector<Ref<Tween>>> m_arrTweeners;
    Then<> m_allTweenFinishedCallback;

    // One for each tween that the present play waits for.
    std::vector<Subscription> m_waits;
    size_t callingCount = 0;
};
