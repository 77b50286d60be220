#include "economy/wallet/QuilvexController.h"

#include "app/popups/Notice.h"
#include "app/scenes/SceneManager.h"
#include "app/services/DeeplinkManager.h"
#include "app/services/GameDefine.h"
#include "app/settings/LanguageManager.h"
#include "core/ids/scenes.h"
#include "core/text/Global.h"
#include "core/text/StringExts.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "data/messages/WalletMessages.h"
#include "economy/wallet/Scene_TokenExchange.h"
#include "modes/matching/MatchingController.h"
#include "net/NetworkManager.h"
#include "net/web/WebResults.h"
#include "net/web/calls/WalletCalls.h"
#include "sdk/bridge/Configuration.h"
#include "sdk/session/Session.h"
#include "sdk/views/ExternalViews.h"

#include <fmt/format.h>

namespace wallet_pages {
constexpr const char* ExchangeLinkTarget = "vqzandolin";
constexpr const char* ExchangeLinkUrl = "exchangezrt";
constexpr const char* ApproveLinkUrl = "approvepw";
constexpr const char* LinkWalletUrl = "linkwallet";
constexpr const char* RESULTCODE = "resultCode";
constexpr const char* TRANSACTIONID = "transactionID";

constexpr int32_t MinorDigits = 18;
constexpr std::string_view Unreserved = "-._~";

// What every page is told about the player.
struct Visitor {
    Visitor()
    {
        if (const VelquorS::Session* session = VelquorS::Session::Instance()) {
            playerId = session->GetPlayerID();
            gameToken = session->GetGameToken();
        }
    }

    std::string gameCode = VelquorS::Configuration::GetGameCode();
    std::string language = LanguageManager::GetLanguageName();
    std::string playerId;
    std::string gameToken;
};

std::string PercentEncode(std::string_view text)
{
    std::string encoded;
    for (const unsigned char letter : text) {
        const bool isPlain = (letter < 128 && std::isalnum(letter)) || std::ranges::count(Unreserved, letter) > 0;
        encoded += isPlain ? std::string(1, static_cast<char>(letter)) : fmt::format("%{:02X}", letter);
    }
    return encoded;
}

// The address holds the game token, so it must never be logged.
template <class... Values>
void Open(std::string_view pattern, const Values&... values)
{
    const std::string page = core::FormatInvariant(pattern, PercentEncode(values)...);
    Ombrine::ExternalViews::CommonWebView(QuilvexController::QVXWebviewURL() + page);
}

bool IsDevelopmentZone()
{
    return StringExts::EqualsIgnoreCase(GameDefine::quilvexZone, "dev");
}

void OnExchangeZRT2FM(const VYRQuilvex::ExchangeResponse& reply, const Then<QuilvexController::ExchangeEnd>& then)
{
    const QuilvexController::ExchangeEnd end = QuilvexController::EndOf(reply);
    if (end.resultCode == QuilvexController::ExchangeRateChanged)
        Notice("System.CurrencyExchange_Error_ExchangeRate.Name");
    else
        WebResults::HandleResponse(end.resultCode, reply.ResultMessage);
    then(end);
}
} // namespace wallet_pages

// --- Checks ---

void QuilvexController::SendCheckWallet(Then<> onSuccess, Then<> onFailed)
{
    const auto checked = [onSuccess, onFailed](const VYRQuilvex::CheckWalletResponse& reply) {
        WebResults::HandleResponse(reply.ResultCode, reply.ResultMessage);
        if (Instance()->OnCheckWallet(reply.ResultCode))
            onSuccess();
        else
            onFailed();
    };
    NetworkManager::WEB<WalletCalls>()->SendCheckWallet({NetworkManager::WEB<Component>(), checked});
}

void QuilvexController::SendCheckWalletWithoutCheck(std::function<void()> onSuccess, std::function<void()> onFailed)
{
    const auto checked = [onSuccess, onFailed](const VYRQuilvex::CheckWalletResponse& reply) {
        if (const auto& then = Instance()->OnCheckWallet(reply.ResultCode) ? onSuccess : onFailed)
            then();
    };
    NetworkManager::WEB<WalletCalls>()->SendCheckWallet({NetworkManager::WEB<Component>(), checked});
}

bool QuilvexController::OnCheckWallet(int32_t resultCode)
{
    ConnectedWallet = resultCode == 0;
    WalletCheckUnknown = resultCode == CheckWallet_Maintenance;
    return ConnectedWallet;
}

void QuilvexController::CheckTransaction()
{
    NetworkManager::WEB<WalletCalls>()->SendCheckTran();
}

void QuilvexController::GoTokenExchange()
{
    if (MatchingController::Matching())
        return MatchingController::ShowUnableMenuOnMatching();
    NetworkManager::WEB<WalletCalls>()->SendCheckWallet(ThenIfHere{
        NetworkManager::WEB<Component>(), [](const auto& reply) { Instance()->OnCheckWalletForChangeScene(reply); }});
}

void QuilvexController::OnCheckWalletForChangeScene(const VYRQuilvex::CheckWalletResponse& reply)
{
    ConnectedWallet = reply.ResultCode == 0;
    if (!ConnectedWallet && reply.ResultCode != CheckWallet_NotExist_Wallet) {
        WebResults::HandleResponse(reply.ResultCode, reply.ResultMessage);
        return;
    }
    ChangeTokenExchangeScene(ConnectedWallet && static_cast<QuilvxBlock>(reply.blockFlag) == QuilvxBlock::NFTBlock &&
                             !DateTimeExts::IsTimePassed(DateTimeExts::ToDateTime(reply.blockEndTime)));
}

void QuilvexController::ChangeTokenExchangeScene(bool block)
{
    auto param = std::make_shared<Scene_TokenExchange::TokenExchangeParam>();
    param->IsBlock = block;
    SceneManager::ChangeCurrentScene(SceneType::TokenExchange, false, LoadingTipType::None, std::move(param));
}

// --- Web pages ---

const std::string& QuilvexController::QVXWebviewURL()
{
    return wallet_pages::IsDevelopmentZone() ? GameDefine::QVX_Webview_URL_DEV : GameDefine::QVX_Webview_URL_REAL;
}

void QuilvexController::OpenLinkWalletPage()
{
    using namespace wallet_pages;
    const Visitor me;
    Open("/view/gate/launchapp?gameCode={0}&gamePid={1}&gameAccessToken={2}&linkTarget={3}&linkUrl={4}&language={5}",
         me.gameCode, me.playerId, me.gameToken, ExchangeLinkTarget, LinkWalletUrl, me.language);
}

void QuilvexController::OpenApproveWebView()
{
    using namespace wallet_pages;
    const Visitor me;
    Open("/view/approve/password?gameAccessToken={0}&gameCode={1}&gamePid={2}&language={3}&linkTarget={4}&linkUrl={5}"
         "&tokenCode={6}",
         me.gameToken, me.gameCode, me.playerId, me.language, ExchangeLinkTarget, ApproveLinkUrl, NFT_TOKENCODE);
}

void QuilvexController::OpenTokenExchangePage(int32_t exchangeIndex, std::string_view transactionID,
                                              Then<ExchangeEnd> onExchangeEnd)
{
    using namespace wallet_pages;
    m_pending = {exchangeIndex, std::string(transactionID), std::move(onExchangeEnd)};
    DeeplinkManager::Instance()->RegistHostListener(
        ExchangeLinkUrl,
        {NetworkManager::WEB<Component>(), [](const auto& query) { Instance()->OnTokenExchanged(query); }});
    const Visitor me;
    Open("/view/payment/password?gameAccessToken={0}&gameCode={1}&gamePid={2}&language={3}&linkTarget={4}&linkUrl={5}"
         "&transactionID={6}&tokenCode={7}",
         me.gameToken, me.gameCode, me.playerId, me.language, ExchangeLinkTarget, ExchangeLinkUrl, transactionID,
         ZRT_TOKENCODE);
}

// Any program on the device can open such a link, so it counts only while an exchange waits for it.
void QuilvexController::OnTokenExchanged(const DeeplinkManager::Query& query)
{
    int32_t resultCode = NoResult;
    const auto code = query.find(wallet_pages::RESULTCODE);
    if (!m_pending || (code != query.end() && !Ombrine::Global::TryParseInt(code->second, resultCode)))
        return;

    const auto transaction = query.find(wallet_pages::TRANSACTIONID);
    const bool namesTransaction = transaction != query.end() && !transaction->second.empty();
    if (namesTransaction && transaction->second != m_pending->transactionID)
        return;

    const PendingExchange exchange = *std::exchange(m_pending, std::nullopt);
    if (resultCode != 0)
        return exchange.onExchangeEnd({.resultCode = resultCode});
    if (!namesTransaction)
        return exchange.onExchangeEnd({});

    const auto executed = [exchange](const VYRQuilvex::ExchangeResponse& reply) {
        wallet_pages::OnExchangeZRT2FM(reply, exchange.onExchangeEnd);
    };
    NetworkManager::WEB<WalletCalls>()->SendExchangeZRT2FM(exchange.exchangeIndex, exchange.transactionID,
                                                           {NetworkManager::WEB<Component>(), executed});
}

QuilvexController::ExchangeEnd QuilvexController::EndOf(const VYRQuilvex::ExchangeResponse& reply)
{
    if (reply.ResultCode != 0)
        return {.resultCode = reply.ResultCode};
    if (!reply.changeMoney)
        return {};
    const VYRQuilvex::ChangeMoney& change = *reply.changeMoney;
    return {0, change.changeFm, ToDecimal(change.changeZrtMajor, change.changeZrtMinor)};
}

// --- Amounts ---

core::Decimal QuilvexController::ToDecimal(std::string_view major, std::string_view minor)
{
    const std::optional<core::Decimal> whole = core::Decimal::Parse(major);
    if (!whole)
        return 0;
    try {
        return *whole + core::Decimal::Parse(minor).value_or(0) * core::Decimal::Scaled(1, wallet_pages::MinorDigits);
    } catch (const std::overflow_error&) {
        return *whole;
    }
}

std::string QuilvexController::ZRTToString(const core::Decimal& amount)
{
    const core::Decimal floored = amount.Floor(3);
    const core::Decimal whole = floored.Truncate();
    if (floored == whole)
        return core::FormatForPlayer(StringFormatter::ByTag("System.CurrencyDisplay.Integer.Name"), whole);

    // The format takes the fraction with its point, but without the zero before it.
    const std::string digits = core::FormatForPlayer("{0}", floored);
    const std::string fraction = digits.substr(digits.find(core::NumberSeparators::ForPlayer.decimal));
    return core::FormatForPlayer(StringFormatter::ByTag("System.CurrencyDisplay.DecimalPoint.Name"), whole, fraction);
}

std::string QuilvexController::ZRTToStringNoColor(const core::Decimal& amount)
{
    return core::FormatForPlayer("{0}", amount.Floor(3));
}

// --- Nothing calls these yet ---

const std::string& QuilvexController::QVXExternalURL()
{
    return wallet_pages::IsDevelopmentZone() ? GameDefine::QVX_ExternalURL_DEV : GameDefine::QVX_ExternalURL_REAL;
}

std::pair<std::string, std::string> QuilvexController::SplitDecimal(std::string_view value)
{
    if (value.empty() || std::ranges::count(value, '.') > 1)
        return {"0", "0"};
    const size_t point = value.find('.');
    if (point == value.npos)
        return {std::string(value), "0"};
    return {std::string(value.substr(0, point)),
            fmt::format("{:0<{}}", value.substr(point + 1), wallet_pages::MinorDigits)};
}
