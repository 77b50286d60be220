#include "platform/UIPopup_AccountDelete.h"

#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "platform/PlayerWithdraw.h"

REGISTER(UIPopup_AccountDelete, "P_AccountDeleting_canvas");

void UIPopup_AccountDelete::Initialize()
{
    PopupBase::Initialize();
    m_toggle->SetQuietly(false);
    OnChangeToggle(false);
}

void UIPopup_AccountDelete::OnChangeToggle(bool isTicked)
{
    m_button->interactable = isTicked;
}

void UIPopup_AccountDelete::OnClickDelete()
{
    if (m_toggle->Current())
        PlayerWithdraw::RequestPlayerWithdraw();
}
