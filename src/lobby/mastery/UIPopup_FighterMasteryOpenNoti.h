#pragma once
#include "app/ui/PopupBase.h"
#include "lobby/rewards/CanvasUnit_CommonReward.h"

#include <memory>
#include <string>

class FighterMasteryData;

// Tells how a fighter's mastery is opened, and offers the way to the cartridge.
class UIPopup_FighterMasteryOpenNoti : public PopupBase {
public:
    static void Open(std::shared_ptr<FighterMasteryData> mastery, std::string title);

    void OnClickGacha();

private:
    void SetData(std::shared_ptr<FighterMasteryData> mastery, std::string title);
    void SetItem(const FighterMasteryData& mastery);

    Child<CanvasUnit_CommonReward> m_unitCommonReward;
    Child<Text> m_txtTitle;
    FIELDS_OF(UIPopup_FighterMasteryOpenNoti, PopupBase, m_unitCommonReward, m_txtTitle)
    METHODS(UIPopup_FighterMasteryOpenNoti, OnClickGacha)
};
