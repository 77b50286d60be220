#pragma once
#include "app/ui/UIBase.h"

// The banner that ends a round.
class UIPopup_FinaleEffect : public UIBase {
public:
    // Is null while there is no finale effect.
    static inline Ref<UIPopup_FinaleEffect> Instance;
};
