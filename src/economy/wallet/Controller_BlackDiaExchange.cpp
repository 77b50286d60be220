#include "economy/wallet/Controller_BlackDiaExchange.h"

#include "app/messages/MessageDispatcher.h"
#include "app/popups/Notice.h"
#include "app/popups/UIPopup_TimeNotice.h"
#include "core/ids/goods.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "data/messages/ExchangeMessages.h"
#include "economy/wallet/CanvasView_BlackDiaExchange.h"
#include "economy/wallet/ExchangePopups.h"
#include "economy/wallet/QuilvexController.h"
#include "net/NetworkManager.h"
#include "net/web/calls/ItemCalls.h"

void Controller_BlackDiaExchange::OpenUI()
{
    m_model.InitBlackDiaExchange();
    m_viewBlackDiaExchange = OpenView<CanvasView_BlackDiaExchange>();
    if (!m_viewBlackDiaExchange)
        return;
    m_viewBlackDiaExchange->SetUICallback({
        .onAbleRefresh = {this, [this] { SendBlackDiaExchangeAbleRefresh(); }},
        .onAmountChanged = {this, [this](int64_t fm) { SetAmount(fm); }},
        .tryExchange = {this, [this] { SendBlackDiaExchange(); }},
    });
    SendBlackDiaExchangeInfo();
}

void Controller_BlackDiaExchange::SendBlackDiaExchangeInfo()
{
    NetworkManager::WEB<ItemCalls>()->Send_BlackDiaExchangeInfo(
        {this, [this](const auto& reply) { RecvBlackDiaExchangeInfo(reply); }});
}

void Controller_BlackDiaExchange::RecvBlackDiaExchangeInfo(const BlackDiaExchangeInfoResponse& reply)
{
    if (!reply.redDiaStorage)
        return;
    m_model.SetInfo(reply);
    if (!m_model.IsOpen()) {
        const auto leave = [] { MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::BackButtonClick); };
        return UIPopup_TimeNotice::Open(ClosedText(), 2, {this, leave});
    }
    m_viewBlackDiaExchange->RefreshUI(m_model);
    m_viewBlackDiaExchange->RefreshAbleCount(m_model);
    SetAmount(0);
}

void Controller_BlackDiaExchange::SendBlackDiaExchangeAbleRefresh()
{
    if (!m_model.IsOpen())
        return UIPopup_TimeNotice::Open(ClosedText(), 2);
    NetworkManager::WEB<ItemCalls>()->Send_BlackDiaExchangeRefresh(
        {this, [this](const auto& reply) { RecvBlackDiaExchangeAbleRefresh(reply); }});
}

void Controller_BlackDiaExchange::RecvBlackDiaExchangeAbleRefresh(const BlackDiaExchangeRefreshResponse& reply)
{
    m_model.SetAbleFMCount(reply.executeRemain);
    m_viewBlackDiaExchange->RefreshAbleCount(m_model);
    SetAmount(0);
}

void Controller_BlackDiaExchange::SendBlackDiaExchange()
{
    const int32_t fm = m_model.selectFMCount;
    if (fm <= 0 || m_exchanging.IsPending())
        return;
    if (m_model.ableFMCount < 1)
        return Notice("System.Corvane.CurrencyExchange.TimeNotice.CanNotExchangeFM.01.Name");
    if (!m_model.IsOpen())
        return Notice("System.Corvane.CurrencyExchange.TimeNotice.CanNotExchangeFM.03.Name");
    const core::Decimal blackDia = m_model.selectBlackDiaCount;
    m_exchanging = NetworkManager::WEB<ItemCalls>()->Send_BlackDiaExchangeExecute(
        fm, {this, [this, fm, blackDia](const auto&) { RecvBlackDiaExchange(fm, blackDia); }});
}

void Controller_BlackDiaExchange::RecvBlackDiaExchange(int32_t fm, const core::Decimal& blackDia)
{
    // The choice is spent, even if the new terms never come.
    SetAmount(0);
    SendBlackDiaExchangeInfo();
    UIPopup_RedDiaStorageResult::Open(FormatTag("System.Corvane.CurrencyExchange.Result.Title.Type01.Name"),
                                      {.from = {CurrencyType::FM, StringDefine::IntToDispalyString(fm)},
                                       .to = {CurrencyType::BLACK_DIA, QuilvexController::ZRTToString(blackDia)}});
}

void Controller_BlackDiaExchange::SetAmount(int64_t fm)
{
    m_model.SetSelectFMCount(fm);
    m_viewBlackDiaExchange->RefreshSelectCount(m_model);
}

std::string Controller_BlackDiaExchange::ClosedText() const
{
    // A server may name only times that are over.
    const TimeSpan left = DateTimeExts::GetRemainTime(m_model.NextStart());
    if (left <= TimeSpan{})
        return FormatTag("System.Corvane.CurrencyExchange.TimeNotice.Closed.01.Name");
    return core::FormatForPlayer("{0} {1}", FormatTag("System.Corvane.CurrencyExchange.TimeNotice.Closed.02.Name"),
                                 DateTimeExts::GetRemainTime(left));
}
