#pragma once
#include "app/ui/UIBase.h"

// An account's icon in its frame.
class UIUnit_AccountIcon : public UIBase {
public:
    // Shows the local player's icon and frame.
    void SetAccountIcon();
    void SetAccountIcon(int32_t iconIndex, int32_t frameIndex);

    FIELDS_OF(UIUnit_AccountIcon, UIBase)
};
