#pragma once
#include "app/ui/UIBase.h"
#include "battle/Fwd.h"

// The pad on the screen, with its stick and its action buttons.
class UIView_Controller : public UIBase {
public:
    void AllCheckCoolTime();
    void AllCheckRagePoint();
};
