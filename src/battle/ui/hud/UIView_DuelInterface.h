#pragma once
#include "app/ui/UIBase.h"
#include "battle/Fwd.h"
#include "core/ids.h"

// The HUD of a duel.
class UIView_DuelInterface : public UIBase {
public:
    void SetCharacterHp(const Actor* character, bool hpAction);

    // Shows a text on the message line that this priority uses.
    void ShowMessage(std::string message, float seconds, ids::Priority priority);

    // Hides the message line that this priority uses.
    void HideMessage(ids::Priority priority);
};
