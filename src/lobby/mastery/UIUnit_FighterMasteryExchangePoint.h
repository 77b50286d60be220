#pragma once
#include "app/ui/UIBase.h"
#include "lobby/rewards/CanvasUnit_CommonReward.h"

#include <memory>

class FighterMasteryData;

// The spare cartridges of a fighter, and the way to exchange them for mastery points.
class UIUnit_FighterMasteryExchangePoint : public UIBase {
public:
    // Hides the unit while the mastery is closed.
    void SetData(const FighterMasteryData& mastery);
    void OnClickExchange();

    // Runs after cartridges have been exchanged.
    Then<> exchanged;

private:
    void onUpdateCatridgeItem();

    int32_t m_catridgeIndex = 0;
    std::shared_ptr<GameData::Item> m_catridgeItem;

    Child<CanvasUnit_CommonReward> m_unitMastery;
    Child<Text> m_txtCount;
    FIELDS_OF(UIUnit_FighterMasteryExchangePoint, UIBase, m_unitMastery, m_txtCount)
    METHODS(UIUnit_FighterMasteryExchangePoint, OnClickExchange)
};
