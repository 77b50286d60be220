#pragma once
#include "app/ui/PopupBase.h"

// Tells the player that all places for mystery boxes are taken.
class UIPopup_MysteryBoxNoti : public PopupBase {
public:
    static void Open();
};
