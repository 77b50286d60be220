#include "economy/controllers/EquipmentSlots.h"

#include "app/widgets/ColorChanger.h"
#include "app/widgets/UITextureLoader.h"
#include "app/widgets/UIUnit_RemainTime.h"
#include "core/text/StringFormatter.h"
#include "data/model/equipment/ControllerBoxData.h"
#include "data/model/equipment/ControllerItemData.h"
#include "data/model/equipment/ControllerJewelData.h"
#include "economy/controllers/UIUnit_ControllerItem.h"
#include "economy/controllers/UIUnit_ControllerItemInfo.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

REGISTER(UIUnit_ControllerItemSlot);
REGISTER(UIUnit_ControllerBoxSlot);
REGISTER(UIUnit_ControllerJewelSlot);

void UIUnit_ControllerItemSlot::UpdateContent(const Equipment::Item& item)
{
    const bool isFilled = item && !item->IsEmpty;
    m_objSlotInfo->SetActive(isFilled);
    if (!isFilled)
        return;
    m_unitControllerItem->SetData(item);
    m_unitControllerItemInfo->SetSlotData(*item);
    m_unitRemainTime->object->SetActive(!item->IsMaxMint());
    if (!item->IsMaxMint())
        m_unitRemainTime->SetData({}, item->MintCoolTime());
}

void UIUnit_ControllerBoxSlot::UpdateContent(const Equipment::Box& box)
{
    const bool isFilled = box && !box->IsEmpty;
    m_objSlotInfo->SetActive(isFilled);
    if (!isFilled)
        return;
    m_objNewMark->SetActive(box->IsNew());
    m_objSealed->SetActive(Equipment::ShowsTokens() && !box->IsUnSealed);
    m_objNFT->SetActive(Equipment::ShowsTokens() && box->IsNFT);
    m_txtTokenID->text = box->TokenID();
    m_txtGrade->text = box->GetGradeName();
    Equipment::ShowPreset(*m_changerGradeColor, static_cast<int32_t>(box->Grade()));
    Equipment::ShowPreset(*m_changerIconBgColor, static_cast<int32_t>(box->Grade()));
    UITextureLoader::StartLoad(m_rawIcon, box->GetThumbnailPath());
}

void UIUnit_ControllerJewelSlot::UpdateContent(const Equipment::Jewel& jewel)
{
    const bool isFilled = jewel && !jewel->IsEmpty;
    m_objSlotInfo->SetActive(isFilled);
    if (!isFilled)
        return;
    UITextureLoader::StartLoad(m_rawIcon, jewel->GetThumbnailPath());
    m_txtStatName->text = Equipment::StatName(jewel->GetStatType());
    m_txtAddStat->text = FormatTag("System.Corvane.Controller.Common.Value.Add.02.Name", jewel->GetJewelAddStat());
    m_txtAddRateStat->text =
        FormatTag("System.Corvane.Controller.Common.Value.Add.03.Name", jewel->GetJewelAddRateStat() * 100);
    m_txtLevel->text = Equipment::LevelText(jewel->Level());
    m_objNew->SetActive(jewel->IsNew());
    m_objSelect->SetActive(jewel->IsSelect);
    m_objDim->SetActive(jewel->IsDim);
    m_objSealed->SetActive(Equipment::ShowsTokens() && !jewel->IsUnSealed);
    m_objNFT->SetActive(Equipment::ShowsTokens() && jewel->IsNFT);
}
