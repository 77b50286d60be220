#include "economy/inventory/UIPopup_UseItemInfo.h"

#include "core/text/StringFormatter.h"
#include "engine/ui/Text.h"
#include "lobby/rewards/CanvasUnit_CommonReward.h"

REGISTER(UIPopup_UseItemInfo, "P_UseItemInfo_canvas");

void UIPopup_UseItemInfo::Open(const GameData::Item& item, Then<const GameData::Item&> use)
{
    OpenPopup(&UIPopup_UseItemInfo::SetData, item, std::move(use));
}

void UIPopup_UseItemInfo::SetData(GameData::Item item, Then<const GameData::Item&> use)
{
    m_itemData = item;
    m_onClickUse = std::move(use);
    m_unitCommonReward->SetData(&item);
    m_unitCommonReward->SetActiveDetailButton(item.CanDetailView());
    m_txTitle->text = FormatTag("System.Corvane.Item.Info.Title.Name");
    m_txName->text = item.ItemName();
    m_txDesc->text = item.ItemDesc();
}

void UIPopup_UseItemInfo::OnClickUse()
{
    Close();
    if (m_itemData)
        m_onClickUse(*m_itemData);
}
