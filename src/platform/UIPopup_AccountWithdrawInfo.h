#pragma once
#include "app/ui/PopupBase.h"

// Stops the sign-in of an account that is about to be deleted. It never closes: its ways out restart or quit the game.
class UIPopup_AccountWithdrawInfo : public PopupBase {
public:
    void SetData(std::string message);
    void OnClickClose() override;

private:
    void OnClickNewGame();
    void OnClickCancelWithdraw();

    Child<Text> m_txtMsg;
    FIELDS_OF(UIPopup_AccountWithdrawInfo, PopupBase, m_txtMsg)
    METHODS(UIPopup_AccountWithdrawInfo, OnClickNewGame, OnClickCancelWithdraw)
};
