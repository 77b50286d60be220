#include "economy/wallet/Controller_TokenExchange.h"

#include "app/popups/Notice.h"
#include "app/scenes/SceneManager.h"
#include "app/scenes/TimedScreens.h"
#include "app/ui/UIManager.h"
#include "core/ids/goods.h"
#include "core/ids/views.h"
#include "core/text/StringFormatter.h"
#include "data/messages/WalletMessages.h"
#include "data/tables/items/CurrencyExchangeTable.h"
#include "data/tables/system/ConfigTable.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/wallet/ExchangePopups.h"
#include "economy/wallet/TokenAmountPopups.h"
#include "economy/wallet/UIView_TokenExchange.h"
#include "engine/base/Reset.h"
#include "engine/system/Clock.h"
#include "net/NetworkManager.h"
#include "net/web/WebResults.h"
#include "net/web/calls/WalletCalls.h"
#include "platform/MarketingSDK.h"
#include "sdk/views/ExternalViews.h"

namespace token_exchange {
constexpr int32_t ShortestRefresh = 10; // seconds
constexpr int32_t PromotionLocation = 99;
constexpr int32_t TransactionToFM = 2;

constexpr int32_t NoExchangesLeft = 580009;
constexpr int32_t PriceChanged = 580011;

// The rate is kept from visit to visit.
TokenRate s_rate;
const bool s_resets = OnReset([] { s_rate = {}; });

Ref<UIPopup_ExchangeFM2ZRT> ExchangeFM2ZRTPopup()
{
    return UIManager::Instance->FindComponent<UIPopup_ExchangeFM2ZRT>(eUIType::P_ExchangeFM2ZRT_canvas);
}

void ShowRateChanged()
{
    Notice("System.CurrencyExchange_Error_ExchangeRate.Name");
}

void OpenResult(const CurrencyExchangeProto& row, const QuilvexController::ExchangeEnd& end)
{
    const std::string fm = core::FormatForPlayer("{0:N0}", end.changedFm);
    const std::string zrt = QuilvexController::ZRTToStringNoColor(end.changedZrt);
    const bool givesFM = row.ResultCurrencyType() == CurrencyType::FM;
    UIPopup_TokenExchangeResult::Open({
        .from = {static_cast<CurrencyType>(row.exchangeMaterialIndex), givesFM ? zrt : fm},
        .to = {row.ResultCurrencyType(), givesFM ? fm : zrt},
    });
}
} // namespace token_exchange

// --- The rate and the balance ---

void Controller_TokenExchange::InitializeView(bool isBlocked)
{
    // The result of a link may be open already, and must stay in front of the view.
    constexpr eUIType LinkResult = eUIType::P_LinkWalletResult_canvas;
    const Ref<PopupBase> linkResult = UIManager::Instance->FindComponent<PopupBase>(LinkResult);
    const bool showsLinkResult = linkResult && linkResult->isActive();
    if (showsLinkResult)
        linkResult->Close();
    m_view = OpenView<UIView_TokenExchange>();
    if (showsLinkResult)
        UIManager::OpenPopupUIAsync(LinkResult);
    if (!m_view)
        return;
    m_isBlockMsg = isBlocked;
    RequestMarketPrice();
    RequestBalance();
}

void Controller_TokenExchange::RequestMarketPrice()
{
    m_refreshAt.reset();
    const auto refused = [this](int32_t) { StartRoutine(LeaveAfterError(SceneManager::GotoLobby)); };
    NetworkManager::WEB<WalletCalls>()
        ->SendFM2ZRTExchangePrice({this, [this](const auto& reply) { OnUSDMarketPriceRefresh(reply); }})
        .OnErrorOk([] {})
        .OnRefused({this, refused});
}

void Controller_TokenExchange::OnUSDMarketPriceRefresh(const VYRQuilvex::ExchangePriceResponse& reply)
{
    using namespace token_exchange;
    s_rate.Update(reply);
    const int64_t seconds = std::clamp<int64_t>(reply.resetTime / 1000 + 1, ShortestRefresh, INT32_MAX);
    m_refreshAt = Clock::RealTimeWithSleep() + static_cast<double>(seconds);
    if (m_view)
        ShowRows();
    if (std::exchange(m_isBlockMsg, false))
        Notice("System.Corvane.NFT_Abusing_Sanctions_00.Name");
    if (const auto popup = ExchangeFM2ZRTPopup(); popup && popup->isActive())
        popup->SetRate(s_rate);
}

void Controller_TokenExchange::OnFrame()
{
    if (!m_refreshAt)
        return;
    const double left = std::max(*m_refreshAt - Clock::RealTimeWithSleep(), 0.0);
    if (const auto popup = token_exchange::ExchangeFM2ZRTPopup())
        popup->SetUSDRefreshTime(static_cast<int32_t>(left));
    if (left == 0)
        RequestMarketPrice();
}

void Controller_TokenExchange::ShowRows()
{
    m_view->SetRows(TableData::CurrencyExchangeTable::FindByGroup(TableData::ConfigTable::TokenExchangeGroupIndex()),
                    token_exchange::s_rate.m_exchangeRatio, {this, [this](int32_t index) { OnClickExchange(index); }});
}

void Controller_TokenExchange::RequestBalance()
{
    NetworkManager::WEB<WalletCalls>()->SendQuilvexBalance(
        {this, [this](const auto& reply) { OnQuilvexBalance(reply); }});
}

void Controller_TokenExchange::OnQuilvexBalance(const VYRQuilvex::QuilvexBalanceResponse& reply)
{
    if (reply.ResultCode != 0 || !reply.responseInfo)
        return;
    if (const VYRQuilvex::BalanceInfos* token = reply.GetBalance(QuilvexController::ZRT_TOKENCODE))
        CurrencyManager::Instance()->UpdateZRT(token->balanceMajor, token->balanceMinor);
    else
        CurrencyManager::Instance()->UpdateZRT("0", "0");

    m_dailyExCount = reply.exchangeBuyCount;
    if (!m_view)
        return;
    m_view->SetLimit(DailyLimitText());
    m_view->EnableFM2ZRTDailyExLimit(m_dailyExCount >= TableData::ConfigTable::DailyExchangeMax());
}

std::string Controller_TokenExchange::DailyLimitText() const
{
    return FormatTag("System.CurrencyExchange_AbleType01.Name", m_dailyExCount,
                     TableData::ConfigTable::DailyExchangeMax());
}

void Controller_TokenExchange::OnClickExchange(int32_t exchangeIndex)
{
    const Row* row = TableData::CurrencyExchangeTable::Find(exchangeIndex);
    if (!row || row->exchangeResultType != GoodsType::Currency)
        return;
    if (row->ResultCurrencyType() == CurrencyType::ZRT) {
        const auto confirmed = [this, row](const TokenQuote& quote) { OnFM2ZRTConfirm(row, quote); };
        UIPopup_ExchangeFM2ZRT::Open({row, token_exchange::s_rate, DailyLimitText(), {this, confirmed}});
    } else if (row->ResultCurrencyType() == CurrencyType::FM) {
        const auto confirmed = [this, row](const TokenQuote& quote) { OnZRT2FMConfirm(row, quote); };
        UIPopup_ExchangeZRT2FM::Open({row, token_exchange::s_rate, {this, confirmed}});
    }
}

// --- FM to tokens ---

void Controller_TokenExchange::OnFM2ZRTConfirm(const Row* row, const TokenQuote& quote)
{
    if (quote.fm < 1 || quote.fm > INT32_MAX)
        return;
    const TokenRate& rate = token_exchange::s_rate;
    if (!rate.Honours(quote) || rate.FM2ZRTFee(quote.zrt) != quote.fee)
        return token_exchange::ShowRateChanged();
    if (CurrencyManager::Instance()->FM < quote.fm || !rate.CanPayFee(quote.zrt))
        return Notice("System.CurrencyExchange_NeedCurrency.Name");
    NetworkManager::WEB<WalletCalls>()->SendExchangeFM2ZRT(
        row->index(), static_cast<int32_t>(quote.fm), rate.m_exchangeRatio, rate.m_strFM2ZRTPrice,
        {this, [this, row](const auto& reply) { OnFM2ZRTExchangeEnd(row, reply); }});
}

void Controller_TokenExchange::OnFM2ZRTExchangeEnd(const Row* row, const VYRQuilvex::ExchangeResponse& reply)
{
    using namespace token_exchange;
    const QuilvexController::ExchangeEnd end = QuilvexController::EndOf(reply);
    if (end.resultCode == QuilvexController::ExchangeRateChanged || end.resultCode == PriceChanged)
        return ShowRateChanged();
    if (end.resultCode == NoExchangesLeft)
        return Notice("System.CurrencyExchange_Notice_NoCount.Name");
    if (!WebResults::HandleResponse(end.resultCode, reply.ResultMessage))
        return;

    MarketingSDK::SendAppEvent(MarketingSDK::Event::p2e_swap);
    Ombrine::ExternalViews::VQSPromotionView(PromotionLocation);
    RequestBalance();
    OpenResult(*row, end);
}

// --- Tokens to FM ---

void Controller_TokenExchange::OnZRT2FMConfirm(const Row* row, const TokenQuote& quote)
{
    if (!token_exchange::s_rate.Honours(quote))
        return token_exchange::ShowRateChanged();
    if (quote.zrt > CurrencyManager::Instance()->OwnZRT())
        return Notice("System.CurrencyExchange_NeedCurrency.Name");
    NetworkManager::WEB<WalletCalls>()->SendExchangeRegistration(
        std::to_string(quote.zrt), "0", token_exchange::TransactionToFM, token_exchange::s_rate.m_exchangeRatio,
        {this, [this, row](const auto& reply) { OnExchangeRegistration(row, reply); }});
}

void Controller_TokenExchange::OnExchangeRegistration(const Row* row,
                                                      const VYRQuilvex::ExchangeRegistrationResponse& reply)
{
    if (!reply.transactionReceipt || reply.transactionReceipt->transactionID.empty()) {
        WebResults::HandleResponse(QuilvexController::NoResult, reply.ResultMessage);
        return;
    }
    QuilvexController::Instance()->OpenTokenExchangePage(
        row->index(), reply.transactionReceipt->transactionID,
        {this, [this, row](const auto& end) { OnZRT2FMExchangeEnd(row, end); }});
}

void Controller_TokenExchange::OnZRT2FMExchangeEnd(const Row* row, const QuilvexController::ExchangeEnd& end)
{
    RequestBalance();
    if (end.resultCode == 0)
        token_exchange::OpenResult(*row, end);
}
