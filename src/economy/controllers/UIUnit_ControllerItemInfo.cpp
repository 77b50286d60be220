/*
 * Shows a controller's figures in two forms: SetData for the full display and SetSlotData for a
 * list cell. Both go through ShowLevelAndMint, which also switches from the empty look to the
 * filled one. Each form then sets its own extras and leaves the other's alone: SetData doesn't
 * touch the equip, sealed, dim and repair marks, and SetSlotData doesn't touch durability, the
 * levelling mark or the countdowns.
 */
#include "economy/controllers/UIUnit_ControllerItemInfo.h"

#include "app/widgets/UIUnit_RemainTime.h"
#include "core/text/StringFormatter.h"
#include "data/model/equipment/ControllerItemData.h"
#include "data/tables/system/ConfigTable.h"
#include "economy/currency/RefillUnits.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

REGISTER(UIUnit_ControllerItemInfo);

// Label and bar are fed from the same pair, so they agree: 30 of 120 fills a quarter of the bar.
static void ShowCountOfMaximum(Text& label, Image& bar, int32_t count, int32_t maximum)
{
    label.text = FormatTag("System.Corvane.Controller.Common.CurPerMaxValue.01.Name", count, maximum);
    bar.fillAmount = Equipment::Share(count, maximum);
}

// Unspent stat points keep the mark on even when the controller itself is no longer new.
static bool HasNews(const GameData::ControllerItemData& item)
{
    return item.IsNew() || item.StatPoint() > 0;
}

void UIUnit_ControllerItemInfo::SetData(const Equipment::Item& item, Then<> finishMintCoolTime)
{
    // Comes before the null test, so the energy countdown is switched on for the empty look as
    // well.
    if (m_unitEnergy)
        m_unitEnergy->EnableRefillRemainTime(true);
    if (!item)
        return SetEmpty();
    ShowLevelAndMint(*item);
    ShowCountOfMaximum(*m_txtDurability, *m_imgDurabilityProgress, item->Durability,
                       TableData::ConfigTable::GetControllerItemDurabilityMax());
    SetNewMark(HasNews(*item));
    m_objLeveling->SetActive(!DateTimeExts::IsTimePassed(item->LevelUpTime()));
    // The empty first argument is the callback, so nothing is run from here when the level-up
    // ends.
    if (m_unitLevelUpRemainTime)
        m_unitLevelUpRemainTime->SetData({}, item->LevelUpTime());
    // The mint countdown is the last step, so leaving here skips nothing else; the callback is
    // then dropped without being run.
    if (!m_unitMintRemainTime)
        return;
    // A controller at its mint limit has nothing to wait for: the countdown is hidden and the
    // callback is not passed on.
    m_unitMintRemainTime->object->SetActive(!item->IsMaxMint());
    if (!item->IsMaxMint())
        m_unitMintRemainTime->SetData(std::move(finishMintCoolTime), item->MintCoolTime());
}

void UIUnit_ControllerItemInfo::SetSlotData(const GameData::ControllerItemData& item)
{
    ShowLevelAndMint(item);
    // IsHideEquipUI holds back the mark for being equipped but not the one for being selected, so
    // an equipped, hidden and selected item still shows it.
    SetEquip((item.IsEquip() && !item.IsHideEquipUI) || item.IsSelect);
    SetNewMark(HasNews(item));
    SetSealed(item.IsUnSealed);
    SetDim(item.IsDim);
    SetRepairIcon(item.IsMaterial && !item.IsFullDurability());
}

void UIUnit_ControllerItemInfo::ShowLevelAndMint(const GameData::ControllerItemData& item)
{
    m_objInfo->SetActive(true);
    m_objEmpty->SetActive(false);
    m_txtLevel->text = Equipment::LevelText(item.Level());
    // The bar compares the level with the highest level, not progress towards the next one: level
    // 5 of 20 fills a quarter.
    m_imgLevelProgress->fillAmount = Equipment::Share(item.Level(), item.GetMaxLevel());
    ShowCountOfMaximum(*m_txtMint, *m_imgMintProgress, item.Mint(),
                       TableData::ConfigTable::GetControllerItemMintMaxCount());
}

void UIUnit_ControllerItemInfo::SetEmpty()
{
    m_objInfo->SetActive(false);
    m_objEmpty->SetActive(true);
}

void UIUnit_ControllerItemInfo::SetEquip(bool isShown)
{
    m_objEquip->SetActive(isShown);
}

void UIUnit_ControllerItemInfo::SetNewMark(bool isShown)
{
    m_objNewMark->SetActive(isShown);
}

// The argument is the opposite of what is shown: true removes the seal. Without token display the
// seal stays hidden either way.
void UIUnit_ControllerItemInfo::SetSealed(bool isUnSealed)
{
    m_objSealed->SetActive(!isUnSealed && Equipment::ShowsTokens());
}

void UIUnit_ControllerItemInfo::SetDim(bool isShown)
{
    m_objDim->SetActive(isShown);
}

void UIUnit_ControllerItemInfo::SetRepairIcon(bool isShown)
{
    m_objReapirIcon->SetActive(isShown);
}
