#include "economy/gacha/UIPopup_GachaRate.h"

#include "core/diagnostics/NotBuilt.h"

void UIPopup_GachaRate::Open(std::vector<GachaRateData>)
{
    return NotBuilt("UIPopup_GachaRate::Open");
}
