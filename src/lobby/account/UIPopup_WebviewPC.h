#pragma once
#include "app/ui/PopupBase.h"

// The frame of an embedded web page in a PC edition. No screen of this edition opens it, and it shows no page.
class UIPopup_WebviewPC : public PopupBase {
public:
    void OnClickClose() override;

    // Nothing calls these yet.

    void SetDeepLink(std::string host) { m_deepLinkHost = std::move(host); }

    // A PC edition has to supply these.
    void ReleaseDeepLink() {}

    void DestroyWebview() {}

    std::string m_url;
    std::string m_deepLinkHost;
    Then<> m_onCloseCallback;

    // The local setting behind "don't show this again today".
    std::string m_notTodayKey;

private:
    Child<SceneObject> m_webviewParent;
    Child<SceneObject> m_objNotToday;
    FIELDS_OF(UIPopup_WebviewPC, PopupBase, m_webviewParent, m_objNotToday)
};
