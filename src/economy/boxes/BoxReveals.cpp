#include "economy/boxes/BoxReveals.h"

#include "app/widgets/UITextureLoader.h"
#include "economy/controllers/EquipmentSlots.h"
#include "economy/controllers/UIPage_ControllerItemStat.h"
#include "economy/controllers/UIUnit_ControllerItem.h"
#include "engine/ui/Image.h"

REGISTER(UIPopup_ControllerBoxOpen, "P_ControllerBoxOpen_canvas");
REGISTER(UIPopup_MysteryBoxResult, "P_MysteryBoxResult_canvas");

void BoxReveal::Initialize()
{
    PopupBase::Initialize();
    m_objResult->SetActive(false);
}

void BoxReveal::Reveal(RawImage* box, std::string_view picture)
{
    box->object->SetActive(true);
    UITextureLoader::StartLoad(box, picture);
    StopRoutines();
    StartRoutine(SetResult(box));
}

Routine BoxReveal::SetResult(Ref<RawImage> box)
{
    co_await Seconds(1);
    box->object->SetActive(false);
    m_objResult->SetActive(true);
}

void UIPopup_ControllerBoxOpen::Open(Equipment::Item item, std::string boxPicture)
{
    OpenPopup(&UIPopup_ControllerBoxOpen::SetData, std::move(item), std::move(boxPicture));
}

void UIPopup_ControllerBoxOpen::SetData(Equipment::Item item, std::string boxPicture)
{
    m_unitItem->SetData(item);
    m_pageStat->SetData(*item, /*isAddStat=*/false);
    Reveal(m_rawControllerBox, boxPicture);
}

void UIPopup_MysteryBoxResult::Open(std::vector<Equipment::Jewel> jewels, std::string boxPicture)
{
    if (!jewels.empty())
        OpenPopup(&UIPopup_MysteryBoxResult::SetData, std::move(jewels), std::move(boxPicture));
}

void UIPopup_MysteryBoxResult::SetData(std::vector<Equipment::Jewel> jewels, std::string boxPicture)
{
    m_unitJewel->UpdateContent(jewels.front());
    for (size_t i = 0; i < m_unitTempJewel.size(); ++i) {
        m_unitTempJewel[i]->object->SetActive(i < jewels.size());
        if (i < jewels.size())
            m_unitTempJewel[i]->UpdateContent(jewels[i]);
    }
    Reveal(m_rawMysteryBox, boxPicture);
}
