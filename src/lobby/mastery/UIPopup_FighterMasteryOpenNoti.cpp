#include "lobby/mastery/UIPopup_FighterMasteryOpenNoti.h"

#include "app/ui/ShortCutManager.h"
#include "core/ids/shortcuts.h"
#include "data/model/account/MyInfo.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/tables/items/ItemTable.h"
#include "economy/inventory/ItemInventory.h"
#include "engine/ui/Text.h"
#include "lobby/mastery/BareRewardCell.h"

REGISTER(UIPopup_FighterMasteryOpenNoti, "P_FighterMasteryOpenNoti_canvas");

void UIPopup_FighterMasteryOpenNoti::Open(std::shared_ptr<FighterMasteryData> mastery, std::string title)
{
    if (mastery)
        OpenPopup(&UIPopup_FighterMasteryOpenNoti::SetData, std::move(mastery), std::move(title));
}

void UIPopup_FighterMasteryOpenNoti::SetData(std::shared_ptr<FighterMasteryData> mastery, std::string title)
{
    SetItem(*mastery);
    m_txtTitle->text = std::move(title);
}

void UIPopup_FighterMasteryOpenNoti::SetItem(const FighterMasteryData& mastery)
{
    const int32_t index = TableData::ItemTable::GetFgitherCartridgeIndex(mastery.CharacterData->CharacterCardIndex());
    if (const auto cartridge = MyInfo::ItemInventory()->Get(index))
        ShowBareReward(*m_unitCommonReward, *cartridge);
}

void UIPopup_FighterMasteryOpenNoti::OnClickGacha()
{
    ShortCutManager::ShortCut(ShortCutType::Gacha, 0);
}
