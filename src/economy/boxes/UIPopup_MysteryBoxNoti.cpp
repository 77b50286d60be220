#include "economy/boxes/UIPopup_MysteryBoxNoti.h"

#include "core/diagnostics/NotBuilt.h"

void UIPopup_MysteryBoxNoti::Open()
{
    return NotBuilt("UIPopup_MysteryBoxNoti::Open");
}
