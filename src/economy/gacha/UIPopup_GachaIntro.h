#pragma once
#include "app/ui/PopupBase.h"

class GachaData;

// Plays the presentation that leads to the results of a summon.
class UIPopup_GachaIntro : public PopupBase {
public:
    static void Open(std::shared_ptr<GachaData> gacha);
};
