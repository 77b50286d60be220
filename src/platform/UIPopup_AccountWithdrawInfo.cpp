#include "platform/UIPopup_AccountWithdrawInfo.h"

#include "app/popups/ToolsQuit.h"
#include "engine/ui/Text.h"
#include "platform/PlayerWithdraw.h"

REGISTER(UIPopup_AccountWithdrawInfo, "P_AccountWithdrawInfo_canvas");

void UIPopup_AccountWithdrawInfo::SetData(std::string message)
{
    m_txtMsg->text = std::move(message);
}

void UIPopup_AccountWithdrawInfo::OnClickClose()
{
    Ombrine::Tools::ShowGameQuit();
}

void UIPopup_AccountWithdrawInfo::OnClickNewGame()
{
    PlayerWithdraw::AskNewGame();
}

void UIPopup_AccountWithdrawInfo::OnClickCancelWithdraw()
{
    PlayerWithdraw::CancelWithdraw();
}
