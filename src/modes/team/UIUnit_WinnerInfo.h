#pragma once
#include "app/ui/UIBase.h"

// Slides from the middle of its parent to the winner's side, each time it is switched on in a duel.
class UIUnit_WinnerInfo : public UIBase {
public:
    void OnEnabled() override { StartRoutine(CenterToTarget()); }

private:
    Routine CenterToTarget();

    // The local x that the widget moves to.
    float targetPosition = 0;

    FIELDS_OF(UIUnit_WinnerInfo, UIBase, targetPosition)
};
