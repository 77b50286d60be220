#pragma once
#include "app/ui/PopupBase.h"

// Tells the player that the servers are closed. The only way on is a restart.
class UIPopup_ServerClose : public PopupBase {
public:
    // An empty message shows the standard text.
    void Open(const std::string& message);

    // Fills the start and the end of the maintenance into {0} and {1}, in the device's time zone. The message stays as
    // it is when a time can't be read, or when it is no valid pattern.
    static std::string WithMaintenanceTimes(const std::string& message);

    void OnClickClose() override;

private:
    Child<Text> m_lblErrorMsg;
    Child<Button> m_btnRestart;
    FIELDS_OF(UIPopup_ServerClose, PopupBase, m_lblErrorMsg, m_btnRestart)
    METHODS(UIPopup_ServerClose, (OnClickClose, m_btnRestart))
};
