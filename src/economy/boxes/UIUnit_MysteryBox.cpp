#include "economy/boxes/UIUnit_MysteryBox.h"

#include "app/widgets/ColorChanger.h"
#include "app/widgets/UITextureLoader.h"
#include "app/widgets/UIUnit_RemainTime.h"
#include "core/ids/goods.h"
#include "data/model/equipment/MysteryBoxData.h"
#include "economy/boxes/MysteryBoxPrice.h"
#include "economy/controllers/Equipment.h"
#include "economy/currency/CurrencyUnits.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

REGISTER(UIUnit_MysteryBox);

void UIUnit_MysteryBox::SetData(std::shared_ptr<GameData::MysteryBoxData> box)
{
    m_mysteryBoxData = box;
    m_objEmpty->SetActive(!box);
    m_objSlotInfo->SetActive(box != nullptr);
    m_unitRemainTime->object->SetActive(false);
    if (!box)
        return;

    // The wait may have ended while no screen showed the box.
    box->CheckBoxState(box->State == MysteryBoxState::Lock);
    m_txtGrade->text = box->GetGradeName();
    Equipment::ShowPreset(*m_changerGradeColor, static_cast<int32_t>(box->GetGrade()));
    UITextureLoader::StartLoad(m_rawIcon, box->GetThumbnailPath());
    SetButton();
    if (box->State != MysteryBoxState::OpenNow)
        return;
    m_unitRemainTime->SetData({this, [this] { OnFinishTime(); }}, box->OpenTime);
}

void UIUnit_MysteryBox::SetButton()
{
    const MysteryBoxState state = m_mysteryBoxData->State;
    m_btnLocked->object->SetActive(state == MysteryBoxState::Lock);
    m_btnOpenNow->object->SetActive(state == MysteryBoxState::OpenNow);
    m_btnOpen->object->SetActive(state == MysteryBoxState::Open);
    if (state == MysteryBoxState::OpenNow)
        MysteryBoxPrice::ToFinish(*m_mysteryBoxData).Show(*m_unitCurrency);
}

void UIUnit_MysteryBox::OnFinishTime()
{
    m_mysteryBoxData->CheckBoxState(/*isLock=*/false);
    SetButton();
}

void UIUnit_MysteryBox::OnClickOpenPopup()
{
    if (m_mysteryBoxData)
        onCompleteMysteryBox(m_mysteryBoxData->No);
}
