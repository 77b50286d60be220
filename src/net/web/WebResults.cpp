#include "net/web/WebResults.h"

#include "app/messages/MessageDispatcher.h"
#include "app/scenes/SceneManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "core/text/StringFormatter.h"
#include "data/tables/texts/ServerErrorMessageTable.h"
#include "data/tables/texts/StringTable.h"
#include "economy/wallet/QuilvexController.h"
#include "net/Controller_NetworkError.h"
#include "net/NetworkManager.h"
#include "net/RetryQuestion.h"
#include "net/web/NetworkRequest.h"
#include "net/web/calls/RenewCalls.h"

namespace web_results {
using TableData::StringTable;

constexpr std::string_view WarningTitle = "System.ClientCode.SystemWarning02.Name";
constexpr std::string_view NoticeTitle = "System.ClientCode.SystemWarning08.Name";
constexpr std::string_view NetworkErrorTitle = "BuildSystem.NetworkError.Title.Name";
constexpr std::string_view ZeroWidthSpace = "\u200B";

constexpr int32_t FirstWithdrawalCode = 292001;
constexpr int32_t LastWithdrawalCode = 292007;

void GoToLobby()
{
    SceneManager::ChangeCurrentScene(SceneType::Lobby);
}

void ShowPopup(std::string title, std::string text, SystemMsgType type, UIManager::Action ok = {},
               UIManager::Action cancel = {})
{
    if (UIManager::Instance)
        UIManager::Instance->ShowSystemMsg(std::move(title), std::move(text), type, std::move(ok), std::move(cancel));
}

void ShowNotice(std::string text, float seconds, UIManager::Action closed = {})
{
    if (UIManager::Instance)
        UIManager::Instance->OpenSystemTimeNotice(std::move(text), seconds, std::move(closed));
}

void RawNotice(std::string_view tag)
{
    ShowNotice(StringTable::ByTag(tag), 2);
}

void ShortNotice(std::string_view tag)
{
    ShowNotice(FormatTag(tag), 2);
}

void LongNotice(std::string_view tag)
{
    ShowNotice(FormatTag(tag), 3);
}

// The player may have gone elsewhere by the end of the notice.
void NoticeThenLeave(std::string_view tag, void (*leave)())
{
    const Then<> leaveIfHere = ThenIfHere{UIManager::Instance, leave};
    ShowNotice(StringTable::ByTag(tag), 2, leaveIfHere);
}

void NoticeThenBack(std::string_view tag)
{
    NoticeThenLeave(tag, [] { UIManager::Instance->ChangeUI(); });
}

void NoticeThenLobby(std::string_view tag)
{
    NoticeThenLeave(tag, GoToLobby);
}

void UntitledPopup(std::string_view tag)
{
    ShowPopup("", FormatTag(tag), SystemMsgType::Type_OkClose);
}

void UntitledPopupThenLobby(std::string_view tag)
{
    ShowPopup("", FormatTag(tag), SystemMsgType::Type_OKONLY, GoToLobby);
}

void NoticePopupThenLobby(std::string_view tag)
{
    ShowPopup(StringTable::ByTag(NoticeTitle), FormatTag(tag), SystemMsgType::Type_OKONLY, GoToLobby);
}

void WarningPopupThenLobby(std::string_view tag)
{
    ShowPopup(FormatTag(WarningTitle), FormatTag(tag), SystemMsgType::Type_OKONLY, GoToLobby);
}

void FighterPopupThenRestart(std::string_view tag)
{
    ShowPopup(FormatTag("System.CharacterSelect.Popup.Title.Name"), FormatTag(tag), SystemMsgType::Type_OKONLY,
              SceneManager::RestartGame);
}

void CloseAllThenLobby(std::string_view tag)
{
    if (UIManager::Instance)
        UIManager::Instance->ErrorGoToLobby(FormatTag(tag));
}

constexpr auto Popup = WebResults::ShowCommonErrorPopup;
constexpr auto RestartPopup = WebResults::ShowRestartErrorPopup;

// Result codes that show a text. Unused places in `codes` are 0.
struct Message {
    std::array<int32_t, 4> codes;
    void (*show)(std::string_view tag);
    std::string_view tag;
};

constexpr Message Messages[] = {
    // Account and session.
    {{-50}, RestartPopup, "System.ClientCode.NetworkErrorCode02.Name"},
    {{-154}, RawNotice, "System.Corvane.NFT_Abusing_Sanctions_00.Name"},
    {{-160}, UntitledPopup, "System.ShortCut.ForcedLock.Popup.Name"},
    {{1103}, RawNotice, "System.Account_ErrorNotice_WithdrawalAccount.Name"},
    {{1106}, RawNotice, "System.Account_ErrorNotice_SanctionedAccount.Name"},
    {{1600}, RestartPopup, "System.ErrorMessage.ErrorCode.1600.Name"},
    {{2004}, NoticeThenBack, "System.Corvane.RankingProfile_Error.NoUser.Name"},
    {{3000}, NoticeThenLobby, "System.ClientCode.NetworkErrorCode02.Name"},
    {{10086}, Popup, "System.ErrorMessage.ErrorCode.10086.Name"},
    {{10471, 10472}, ShortNotice, "System.V_UserProfile.Desc.ProfileOptionChange.Name"},
    {{10487}, Popup, "System.ErrorMessage.ErrorCode.10487.Name"},
    {{140208, 291503}, FighterPopupThenRestart, "System.CharacterSelect.Popup.Msg.Name"},

    // Modes and events.
    {{1903}, NoticePopupThenLobby, "System.Mode_Colosseum.Notice.TierCalculatePeriod1.Name"},
    {{10604}, LongNotice, "System.V_EventMode.ContinueCost.Desc07.Name"},
    {{10636}, WarningPopupThenLobby, "System.Guild.UI.PopUp.CannotRecieveMissionReward.Name"},
    {{10901}, LongNotice, "System.battlefield.notty.11.Name"},
    {{580815}, CloseAllThenLobby, "System.V_Roulette.EndEventTimeError1.Name"},

    // Wallet and exchanges.
    {{-700}, RawNotice, "System.CurrencyExchange_HoldingLimitNotice.Name"},
    {{1032}, RawNotice, "System.Account_ErrorNotice_NeedWalletLink.Name"},
    {{1300, 1399}, RawNotice, "System.CurrencyExchange_QVXInspect.Name"},
    {{20056, 910102}, Popup, "System.Corvane.CurrencyExchange.TimeNotice.CanNotExchangeFM.03.Name"},
    {{20057, 910104, 910201}, Popup, "System.Corvane.CurrencyExchange.TimeNotice.CanNotExchangeFM.01.Name"},
    {{20058, 910103}, Popup, "System.Corvane.CurrencyExchange.TimeNotice.CanNotExchangeRedDia.02.Name"},
    {{20059, 910302}, Popup, "System.Corvane.CurrencyExchange.TimeNotice.CanNotExchangeRedDia.01.Name"},

    // Post, inventory and shop.
    {{20079}, RawNotice, "System.Corvane.Post.TimeNotice.CanNotGetPost.01.Name"},
    {{230113}, Popup, "System.PopUpUi.InventoryFull.RequestFailed.Name"},
    {{280105, 340109}, CloseAllThenLobby, "System.ShortCut.Err.Cannot.Go.Shop.Name"},
    {{593003}, RawNotice, "System.Corvane.Shop.TimeNotice.CanNotBuy.01.Name"},

    // Controllers and sealing.
    {{570108}, Popup, "System.Corvane.Controller.TimeNotice.JewelUpgrade.07.Name"},
    {{570109, 570110}, Popup, "System.Corvane.NFT.TimeNotice.CanNotSealing.11.Name"},
    {{593001}, Popup, "System.Corvane.NFT.TimeNotice.CanNotSealing.08.Name"},
    {{593002}, Popup, "System.Corvane.NFT.TimeNotice.CanNotSealing.06.Name"},
    {{593008}, Popup, "System.Corvane.NFT.TimeNotice.CanNotSealing.10.Name"},

    // The account jewel.
    {{10006}, ShortNotice, "System.AccountJewel_ErrorNotice_Cost_NeedFM.Name"},
    {{590001, 590008}, UntitledPopupThenLobby, "System.AccountJewel_ErrorNotice01.Name"},
    {{590002, 590004, 590009, 590011}, UntitledPopupThenLobby, "System.AccountJewel_ErrorNotice02.Name"},
    {{590003}, ShortNotice, "System.AccountJewel_ErrorNotice_JewelLevel.Name"},
    {{590005, 590010}, ShortNotice, "System.AccountJewel_ErrorNotice_MaxLevel.Name"},
    {{590006}, ShortNotice, "System.AccountJewel_ErrorNotice_MasteryLevel.Name"},
    {{590007}, ShortNotice, "System.AccountJewel_ErrorNotice_Cost.Name"},
};

const Message* FindMessage(int32_t code)
{
    const auto* found =
        std::ranges::find_if(Messages, [&](const Message& each) { return std::ranges::count(each.codes, code) > 0; });
    return found == std::end(Messages) ? nullptr : found;
}

bool ShowMessageOf(int32_t code)
{
    if (code >= FirstWithdrawalCode && code <= LastWithdrawalCode) {
        ShortNotice(fmt::format("BuildSystem.Corvane.AccountWithdrawal.{}.Name", code));
        return true;
    }
    const Message* message = FindMessage(code);

    // Until the tables have loaded, only a few texts are there.
    if (!message || StringTable::ByTag(message->tag).empty())
        return false;
    message->show(message->tag);
    return true;
}

// Returns an empty text when nothing is known about the code.
std::string Explain(int32_t code)
{
    const Message* message = FindMessage(code);
    return message ? FormatTag(message->tag) : TableData::ServerErrorMessageTable::GetMessage(code);
}

bool StartActionOf(int32_t code)
{
    switch (code) {
    case 1090: QuilvexController::Instance()->OpenApproveWebView(); break;
    case 1610: WebResults::ProcessLoginDuplication(); break;
    case 1700: Controller_NetworkError::OnErrorTableDataError(); break;
    case 830001: MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::Scene::BlackList); break;
    case -150: SceneManager::KickUser(/*kickImmediately=*/true, /*kickedAllUser=*/true); break;
    case -153:
    case -580: SceneManager::KickUser(/*kickImmediately=*/true, /*kickedAllUser=*/false); break;
    case -550: Controller_NetworkError::OnSequenceNumberError(); break;
    default: return false;
    }
    return true;
}
} // namespace web_results

bool WebResults::CheckResult(const WebPacket& packet)
{
    const NetworkRequest* request = packet.Request();
    if (HandleResponse(packet.ResultCode(), packet.ResultMessage(), request ? request->errorOkAction : nullptr))
        return true;
    if (request)
        request->refused(packet.ResultCode());
    return false;
}

bool WebResults::HandleResponse(int32_t code, const std::string& message, OkAction ok)
{
    if (CheckResultCode(code))
        return true;
    if (!HandleCommonServerError(code))
        ShowWebResultErrorPopup(code, message, std::move(ok));
    return false;
}

bool WebResults::HandleCommonServerError(int32_t code)
{
    if (CheckResultCode(code))
        return false;
    if (UIManager::Instance)
        UIManager::Instance->ShowLoadingScreen(false);
    return web_results::ShowMessageOf(code) || web_results::StartActionOf(code);
}

void WebResults::ShowWebResultErrorPopup(int32_t code, std::string message, OkAction ok)
{
    const std::string known = message.empty() ? web_results::Explain(code) : "";
    if (known.empty())
        ShowWebResultErrorPopup(code, std::move(message), std::move(ok), FormatTag(web_results::NetworkErrorTitle));
    else
        ShowWebResultErrorPopup(code, known, std::move(ok), FormatTag(web_results::NoticeTitle));
}

void WebResults::ShowWebResultErrorPopup(int32_t code, std::string message, OkAction ok, std::string title)
{
    if (message.empty()) {
        message = FormatTag("BuildSystem.NetworkError.NetworkError001.Name",
                            fmt::format("{}{}", web_results::ZeroWidthSpace, code));
        if (!ok)
            ok = SceneManager::RestartGame;
    }

    // Without any action the popup would turn into a timed notice.
    if (!ok)
        ok = [] {};
    web_results::ShowPopup(std::move(title), std::move(message), SystemMsgType::Type_OKONLY, std::move(ok));
}

void WebResults::ShowRestartErrorPopup(std::string_view tag)
{
    if (UIManager::Instance && UIManager::Instance->IsOpenUI(eUIType::P_SystemPopup))
        UIManager::Instance->CloseUI(eUIType::P_SystemPopup);
    web_results::ShowPopup(TableData::StringTable::ByTag(web_results::WarningTitle), FormatTag(tag),
                           SystemMsgType::Type_OKONLY, SceneManager::RestartGame, SceneManager::RestartGame);
}

void WebResults::ShowCommonErrorPopup(std::string_view tag)
{
    web_results::ShowPopup(TableData::StringTable::ByTag(web_results::WarningTitle), FormatTag(tag),
                           SystemMsgType::Type_OkClose);
}

void WebResults::ProcessLoginDuplication()
{
    NetworkManager::WEB<RenewCalls>()->CancelLobbyRenewInterval();
    NetworkManager::SetUserKick();
    RetryQuestion::Ask({.show = [] { ShowRestartErrorPopup("System.ErrorMessage.ErrorCode.1610.Name"); }, .retry = {}});
}

// --- Nothing calls these yet ---

bool WebResults::CheckResultWithoutUI(const WebPacket& packet)
{
    return CheckResultCode(packet.ResultCode());
}

void WebResults::SceneShortcutErrorPopup(SceneType scene, std::string text)
{
    web_results::ShowPopup("", std::move(text), SystemMsgType::Type_OKONLY, [scene] {
        if (SceneManager::IsCurrentScene(scene))
            return;
        SceneManager::RemoveSceneStackTo(scene);
        SceneManager::ChangeCurrentScene(scene);
    });
}

std::pair<std::string, std::string> WebResults::DecomposeApiName(std::string_view url)
{
    const size_t last = url.rfind('/');
    const size_t split = last == url.npos ? url.npos : url.substr(0, last).rfind('/');
    if (split == url.npos)
        return {std::string(url), ""};
    return {std::string(url.substr(0, split)), std::string(url.substr(split))};
}
