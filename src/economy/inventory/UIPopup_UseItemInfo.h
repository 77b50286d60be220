#pragma once
#include "app/ui/PopupBase.h"
#include "data/model/goods/Item.h"

#include <optional>

class CanvasUnit_CommonReward;

// Describes an item of the inventory, and offers to use it.
class UIPopup_UseItemInfo : public PopupBase {
public:
    static void Open(const GameData::Item& item, Then<const GameData::Item&> use);

private:
    void SetData(GameData::Item item, Then<const GameData::Item&> use);
    void OnClickUse();

    std::optional<GameData::Item> m_itemData;
    Then<const GameData::Item&> m_onClickUse;

    Child<CanvasUnit_CommonReward> m_unitCommonReward;
    Child<Text> m_txTitle;
    Child<Text> m_txName;
    Child<Text> m_txDesc;
    FIELDS_OF(UIPopup_UseItemInfo, PopupBase, m_unitCommonReward, m_txTitle, m_txName, m_txDesc)
    METHODS(UIPopup_UseItemInfo, OnClickUse)
};
