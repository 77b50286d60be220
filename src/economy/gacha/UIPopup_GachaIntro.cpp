#include "economy/gacha/UIPopup_GachaIntro.h"

#include "core/diagnostics/NotBuilt.h"

void UIPopup_GachaIntro::Open(std::shared_ptr<GachaData>)
{
    return NotBuilt("UIPopup_GachaIntro::Open");
}
