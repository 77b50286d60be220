#pragma once
#include "engine/ui/Tween.h"

// Slides a screen's groups out of sight and back. Each tween leads from the shown place to the hidden one.
struct HideTweens {
    void Toggle()
    {
        isHidden = !isHidden;
        for (const Ref<Tween>& tween : tweens)
            tween->Play(isHidden);
    }

    void ShowAtOnce()
    {
        isHidden = false;
        for (const Ref<Tween>& tween : tweens)
            tween->ToStart();
    }

    bool isHidden = false;
    std::vector<Ref<Tween>> tweens;
    FIELDS(HideTweens, isHidden, tweens)
};
