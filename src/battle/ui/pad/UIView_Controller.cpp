#include "battle/ui/pad/UIView_Controller.h"

#include "core/diagnostics/NotBuilt.h"

void UIView_Controller::AllCheckCoolTime()
{
    return NotBuilt("UIView_Controller::AllCheckCoolTime");
}

void UIView_Controller::AllCheckRagePoint()
{
    return NotBuilt("UIView_Controller::AllCheckRagePoint");
}

UIActionButton* UIView_Controller::ComboActionButton() const
{
    return NotBuilt("UIView_Controller::ComboActionButton", nullptr);
}

UIActionButton* UIView_Controller::GuardActionButton() const
{
    return NotBuilt("UIView_Controller::GuardActionButton", nullptr);
}
