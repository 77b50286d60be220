#include "economy/wallet/ExchangePopups.h"

#include "app/ui/UIManager.h"
#include "core/ids/views.h"
#include "economy/currency/CurrencyUnits.h"
#include "engine/ui/Text.h"

REGISTER(ExchangePopupBase);
REGISTER(UIPopup_TokenExchangeResult, "P_TokenExchangeResult_canvas");
REGISTER(UIPopup_RedDiaStorageResult, "P_RedDiaStorageResult_canvas");
REGISTER(UIPopup_TokenExchangeConfirm, "P_TokenExchangeConfirm_canvas");

void ExchangePopupBase::SetAmounts(ExchangeAmounts amounts)
{
    CurrencyUnitController::Instance()->SetCurrencyUnit(m_unitFrom, amounts.from.currency);
    CurrencyUnitController::Instance()->SetCurrencyUnit(m_unitTo, amounts.to.currency);
    m_unitFrom->SetAmount(std::move(amounts.from.amount));
    m_unitTo->SetAmount(std::move(amounts.to.amount));
}

void UIPopup_TokenExchangeResult::Open(ExchangeAmounts amounts)
{
    OpenPopup(&UIPopup_TokenExchangeResult::SetData, std::move(amounts));
}

void UIPopup_RedDiaStorageResult::Open(std::string message, ExchangeAmounts amounts)
{
    OpenPopup(&UIPopup_RedDiaStorageResult::SetData, std::move(message), std::move(amounts));
}

void UIPopup_RedDiaStorageResult::SetData(std::string message, ExchangeAmounts amounts)
{
    m_msg->text = std::move(message);
    SetAmounts(std::move(amounts));
}

void UIPopup_TokenExchangeConfirm::Open(Task task)
{
    OpenPopup(&UIPopup_TokenExchangeConfirm::SetData, std::move(task));
}

void UIPopup_TokenExchangeConfirm::CloseIfOpen()
{
    const auto popup = UIManager::Instance->FindComponent<PopupBase>(eUIType::P_TokenExchangeConfirm_canvas);
    if (popup && popup->isActive())
        popup->Close();
}

void UIPopup_TokenExchangeConfirm::SetData(Task task)
{
    m_title->text = std::move(task.title);
    m_msg->text = std::move(task.message);
    m_okBtnMsg->text = std::move(task.okText);
    m_cancelBtnMsg->text = std::move(task.cancelText);
    SetAmounts(std::move(task.amounts));
    ok = std::move(task.ok);
}
