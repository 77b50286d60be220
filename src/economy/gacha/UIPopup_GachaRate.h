#pragma once
#include "app/ui/PopupBase.h"
#include "economy/gacha/GachaRateData.h"

// Lists the chances of a summon.
class UIPopup_GachaRate : public PopupBase {
public:
    static void Open(std::vector<GachaRateData> rates);
};
