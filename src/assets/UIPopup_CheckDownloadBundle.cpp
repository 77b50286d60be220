#include "assets/UIPopup_CheckDownloadBundle.h"

#include "engine/ui/Text.h"

REGISTER(UIPopup_CheckDownloadBundle, "P_CheckDownloadBundle");

void UIPopup_CheckDownloadBundle::SetData(bool isMobileData, std::string size)
{
    m_objLTE->object->SetActive(isMobileData);
    m_objWiFi->object->SetActive(!isMobileData);
    m_txDownloadBundleSize->text = std::move(size);
}

void UIPopup_CheckDownloadBundle::SetCallback(Then<> ok, Then<> cancel)
{
    m_okCallback = std::move(ok);
    m_cancelCallback = std::move(cancel);
}
