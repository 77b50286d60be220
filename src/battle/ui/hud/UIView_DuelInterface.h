#pragma once
#include "app/ui/UIBase.h"
#include "core/ids.h"

// The HUD of a duel.
class UIView_DuelInterface : public UIBase {
public:
    // Hides the message line that this priority uses.
    void HideMessage(ids::Priority priority);
};
