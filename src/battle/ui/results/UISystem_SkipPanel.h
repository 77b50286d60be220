#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"

// A button that skips something once, and then hides itself.
class UISystem_SkipPanel : public UIBase {
public:
    void OnSkipClickEvent();

    Then<> skipFunction;

    FIELDS_OF(UISystem_SkipPanel, UIBase)
    METHODS(UISystem_SkipPanel, OnSkipClickEvent)
};
