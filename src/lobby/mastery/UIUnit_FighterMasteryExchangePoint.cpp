#include "lobby/mastery/UIUnit_FighterMasteryExchangePoint.h"

#include "app/popups/Notice.h"
#include "core/text/StringFormatter.h"
#include "data/model/account/MyInfo.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/tables/items/ItemTable.h"
#include "economy/inventory/ItemInventory.h"
#include "engine/ui/Text.h"
#include "lobby/mastery/BareRewardCell.h"
#include "lobby/mastery/UIPopup_FighterMasteryExchangePoint.h"

REGISTER(UIUnit_FighterMasteryExchangePoint);

void UIUnit_FighterMasteryExchangePoint::SetData(const FighterMasteryData& mastery)
{
    SetActive(mastery.IsOpen);
    if (!mastery.IsOpen)
        return;
    m_catridgeIndex = TableData::ItemTable::GetFgitherCartridgeIndex(mastery.CharacterData->CharacterCardIndex());
    onUpdateCatridgeItem();
}

void UIUnit_FighterMasteryExchangePoint::onUpdateCatridgeItem()
{
    m_catridgeItem = MyInfo::ItemInventory()->Get(m_catridgeIndex);
    if (!m_catridgeItem)
        return;
    ShowBareReward(*m_unitMastery, *m_catridgeItem);
    m_txtCount->text = FormatTag("System.Mastery_Cartridge_Count.Name", m_catridgeItem->ItemCount());
}

void UIUnit_FighterMasteryExchangePoint::OnClickExchange()
{
    if (!m_catridgeItem || m_catridgeItem->ItemCount() <= 0)
        return Notice("System.Mastery_Cartridge_ErrorNotice_00.Name");
    const auto refresh = [this] {
        onUpdateCatridgeItem();
        exchanged();
    };
    UIPopup_FighterMasteryExchangePoint::Open({this, refresh}, m_catridgeItem);
}
