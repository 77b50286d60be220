/*
 * Shows the equipped controller with its title, figures, card and mystery boxes, and the day's
 * mining progress. SetData spreads the item and the boxes over the child units, while mining
 * figures arrive separately through SetFmInfo. The callbacks for boxes and sockets are passed down
 * to the units that are tapped; those for the inventory and the details are kept in the view.
 */
#include "economy/controllers/UIView_ControllerItem.h"

#include "core/text/StringFormatter.h"
#include "data/messages/ControllerMessages.h"
#include "data/model/equipment/ControllerItemData.h"
#include "data/tables/battle/TierTable.h"
#include "data/tables/system/ConfigTable.h"
#include "economy/boxes/UIUnit_MysteryBox.h"
#include "economy/controllers/UIUnit_ControllerItem.h"
#include "economy/controllers/UIUnit_ControllerItemInfo.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

REGISTER(UIUnit_FmInfo);
REGISTER(UIView_ControllerItem, "V_ControllerItem_canvas");

// A controller is named after the start of its token id.
static std::string ControllerTitle(const Equipment::Item& item)
{
    if (!item)
        return FormatTag("System.Corvane.Controller.NoControllerTitle.Name");
    std::string serial = item->TokenID();
    // The setting is the number of characters to drop from the end, not the number to keep: a cut
    // of 4 turns a ten-character id into its first six. A cut of zero or less, or one longer than
    // the id, leaves the id whole.
    const int32_t cut = TableData::ConfigTable::GetControllerItemTokenIdLength();
    if (cut > 0 && cut <= std::ssize(serial))
        serial.resize(serial.size() - cut);
    return FormatTag("System.Corvane.Controller.NftSerialName.Name", serial);
}

void UIUnit_FmInfo::SetData(const MiningInfo& mining)
{
    // The tier supplies the daily maximum, without which neither the text nor the bar can be
    // worked out.
    const TierProto* tier = TableData::TierTable::Find(mining.miningTier);
    if (!tier)
        return;
    m_txtFmCount->text = FormatTag("System.Corvane.Controller.Common.CurPerMaxValue.01.Name", mining.miningFmCount,
                                   tier->minableDailyFMCount);
    m_sdFm->fillAmount = Equipment::Share(mining.miningFmCount, tier->minableDailyFMCount);
}

void UIView_ControllerItem::Initialize()
{
    UIBase::Initialize();
    // The info unit and the card stay hidden until SetData has something to put in them, and both
    // tooltips start closed.
    m_unitItemInfo->SetActive(false);
    m_unitControllerItem->SetActive(false);
    m_objMysteryBoxToolTip->SetActive(false);
    m_objFmCountToolTip->SetActive(false);
}

void UIView_ControllerItem::SetCallback(Then<> openInventory, const Then<int32_t>& mysteryBoxPopup)
{
    onOpenInventory = std::move(openInventory);
    // All the box places share this callback, so it is handed out by reference and not moved like
    // openInventory.
    for (const auto& place : m_unitMysteryBoxs)
        place->SetCallback(mysteryBoxPopup);
}

void UIView_ControllerItem::SetSocketCallback(const Then<int32_t>& selectSocket)
{
    m_unitControllerItem->SetCallback(selectSocket);
}

void UIView_ControllerItem::SetData(const Equipment::Item& item, const ControllerItemManager::MysteryBoxList& boxes)
{
    m_txtControllerTitle->text = ControllerTitle(item);
    // With no item the info unit remains visible and shows its empty look, whereas the card below
    // hides itself.
    m_unitItemInfo->SetActive(true);
    m_unitItemInfo->SetData(item);
    m_unitControllerItem->SetData(item);
    // Places beyond the end of the list get null, so no earlier box stays on show. With two boxes,
    // places 2 and 3 are cleared; boxes after the fourth are not shown.
    for (size_t i = 0; i < m_unitMysteryBoxs.size(); ++i)
        m_unitMysteryBoxs[i]->SetData(i < boxes.size() ? boxes[i] : nullptr);
}

void UIView_ControllerItem::OnClickMysteryBoxInfo()
{
    m_objMysteryBoxToolTip->SetActive(!m_objMysteryBoxToolTip->IsActive());
}

// Works apart from the mystery box tooltip, so both can be open at once.
void UIView_ControllerItem::OnClickFmCountInfo()
{
    m_objFmCountToolTip->SetActive(!m_objFmCountToolTip->IsActive());
}
