#include "economy/boxes/UIPopup_MysteryBoxNoti.h"

#include "app/settings/LocalPrefsManager.h"

REGISTER(UIPopup_MysteryBoxNoti, "P_MysteryBoxNoti_canvas");

void UIPopup_MysteryBoxNoti::SetData()
{
    m_isNoti = LocalPrefsManager::IsMysteryBoxNoti();
    SetCheckBox();
}

void UIPopup_MysteryBoxNoti::SetCheckBox()
{
    m_objCheck->SetActive(!m_isNoti);
}

void UIPopup_MysteryBoxNoti::OnClickCheck()
{
    m_isNoti = !m_isNoti;
    SetCheckBox();
}

void UIPopup_MysteryBoxNoti::OnClickClose()
{
    LocalPrefsManager::SetIsMysteryBoxNoti(m_isNoti);
    Close();
}
