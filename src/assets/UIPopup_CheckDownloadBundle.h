#pragma once
#include "app/ui/PopupBase.h"

// Asks the player before a large download. The callbacks close it.
class UIPopup_CheckDownloadBundle : public PopupBase {
public:
    void SetData(bool isMobileData, std::string size);
    void SetCallback(Then<> ok, Then<> cancel);

    void OnClickOK() { m_okCallback(); }

    void OnClickCancel() { m_cancelCallback(); }

    void OnClickClose() override { OnClickCancel(); }

private:
    Then<> m_okCallback;
    Then<> m_cancelCallback;

    Child<Text> m_objLTE;
    Child<Text> m_objWiFi;
    Child<Text> m_txDownloadBundleSize;
    FIELDS_OF(UIPopup_CheckDownloadBundle, PopupBase, m_objLTE, m_objWiFi, m_txDownloadBundleSize)
    METHODS(UIPopup_CheckDownloadBundle, OnClickOK, OnClickCancel)
};
