#pragma once
#include "app/ui/PopupBase.h"

// Asks the player to confirm the deletion of the account, by a check box and a button.
class UIPopup_AccountDelete : public PopupBase {
public:
    void Initialize() override;

private:
    void OnChangeToggle(bool isTicked);
    void OnClickDelete();

    Child<Toggle> m_toggle;
    Child<Button> m_button;
    FIELDS_OF(UIPopup_AccountDelete, PopupBase, m_toggle, m_button)
    METHODS(UIPopup_AccountDelete, (OnChangeToggle, m_toggle), (OnClickDelete, m_button))
};
