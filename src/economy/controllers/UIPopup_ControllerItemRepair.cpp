/*
 * Lets the player choose durability points on a slider, shows what they cost and sends the repair.
 * Open passes the callback and the item to SetData, which lays out the bar and the slider. From
 * then on UpdateSilderValue stores the chosen points in m_repiarValue, from which Price and
 * OnClickOk work. When the repair is answered, the popup closes and the caller's callback runs.
 */
#include "economy/controllers/UIPopup_ControllerItemRepair.h"

#include "app/popups/Notice.h"
#include "core/ids/goods.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/model/equipment/ControllerItemData.h"
#include "data/tables/system/ConfigTable.h"
#include "economy/controllers/RepairPrice.h"
#include "economy/controllers/UIUnit_ControllerItem.h"
#include "economy/currency/CurrencyUnits.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "net/NetworkManager.h"
#include "net/web/calls/ControllerCalls.h"

REGISTER(UIPopup_ControllerItemRepair, "P_ControllerItemRepair_canvas");

void UIPopup_ControllerItemRepair::Open(Then<> repaired, Equipment::Item item)
{
    OpenPopup(&UIPopup_ControllerItemRepair::SetData, std::move(repaired), std::move(item));
}

// The item must not be null, as it is dereferenced at once. Both arguments are moved into members
// first, so the code below reads m_itemData and no longer `item`.
void UIPopup_ControllerItemRepair::SetData(Then<> repaired, Equipment::Item item)
{
    onConfirm = std::move(repaired);
    m_itemData = std::move(item);
    m_maxDurability = TableData::ConfigTable::GetControllerItemDurabilityMax();
    m_unitItem->SetData(*m_itemData);
    m_txtTotalDurability->text = StringDefine::IntToDispalyString(m_itemData->TotalDurability());

    // The background's width is split between the durability that is left and the slider. With a
    // width of 400 and a share of 0.3, the bar gets 120 and the slider the remaining 280.
    const float width = m_imgSliderBg->LaidOutSize().x;
    const float left = Equipment::Share(m_itemData->Durability, m_maxDurability);
    m_imgDurability->SetWidth(width * left);
    m_sliderRepair->object->Get<RectTransform>()->SetWidth(width * (1 - left));
    // The durability is clamped to 0..maximum before it is subtracted, so the slider's range is
    // never negative. With a maximum of 100, a durability of 30 gives 70 points, 120 gives 0 and
    // -5 gives 100.
    m_sliderRepair->maximum =
        static_cast<float>(m_maxDurability - std::min(m_maxDurability, std::max(0, m_itemData->Durability)));
    m_sliderRepair->SetQuietly(0);
    // Called directly so that the points, the label, the price and the cover start out right for
    // this item, without relying on the slider to report a change.
    UpdateSilderValue(0);
}

// Multiplies the item's own rate by the configured repair value, then lets RepairPrice work in the
// chosen points and the item's Resilience. It reads m_repiarValue, so that must be up to date
// before the call.
int32_t UIPopup_ControllerItemRepair::Price() const
{
    const float rate =
        m_itemData->GetRepairCurrencyRateValue() * TableData::ConfigTable::GetControllerItemRepairValue();
    return RepairPrice(rate, m_repiarValue, m_itemData->GetTotalStat(ControllerItemStatType::Resilience));
}

void UIPopup_ControllerItemRepair::UpdateSilderValue(float points)
{
    // Must come first, because Price() below reads this member. The cast drops any fraction, so
    // 3.9 would count as 3 points.
    m_repiarValue = static_cast<int32_t>(points);
    m_txtRepair->text = FormatTag("System.Corvane.Controller.Common.Value.03.Name", m_itemData->Durability,
                                  m_repiarValue, m_maxDurability);
    const int32_t currency = TableData::ConfigTable::GetControllerItemRepairPriceIndex();
    Equipment::ShowPrice(*m_unitCurrency, currency, Price());
    // The cover is shown while no points are chosen or the price can't be paid. OnClickOk tests
    // both cases again and tells the player which one applies.
    m_objBtnCover->SetActive(m_repiarValue == 0 || !Equipment::CanPay(currency, Price()));
}

void UIPopup_ControllerItemRepair::OnClickPlus()
{
    // Moves the slider and leaves m_repiarValue alone; UpdateSilderValue is bound to the slider
    // and brings the points, label and price into line.
    m_sliderRepair->Set(m_sliderRepair->Current() + 1);
}

void UIPopup_ControllerItemRepair::OnClickMinus()
{
    m_sliderRepair->Set(m_sliderRepair->Current() - 1);
}

void UIPopup_ControllerItemRepair::OnClickOk()
{
    if (m_repiarValue == 0)
        return Notice("Game.Equipment.ChoosePoints");
    // A price that fails the check ends the click here, before anything is sent.
    if (!Equipment::CheckPrice(TableData::ConfigTable::GetControllerItemRepairPriceIndex(), Price(),
                               "System.Corvane.Controller.TimeNotice.Repair.02.Name"))
        return;
    // Runs on the answer, not on the click, so the caller's callback refreshes after the repair
    // has been made.
    const auto repaired = [this] {
        Close();
        onConfirm();
        Notice("System.Corvane.Controller.TimeNotice.Repair.Complete.Name");
    };
    NetworkManager::WEB<ControllerCalls>()->SendControllerItemRepair(m_itemData->AssetID(), m_repiarValue,
                                                                     ThenIfHere{this, repaired});
}
