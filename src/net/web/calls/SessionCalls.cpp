#include "net/web/calls/SessionCalls.h"

#include "app/services/GameDefine.h"
#include "app/settings/LanguageManager.h"
#include "assets/DownloadManager.h"
#include "core/ids/lobby.h"
#include "core/ids/platform.h"
#include "core/time/DateTimeExts.h"
#include "data/messages/PlayerMessages.h"
#include "data/messages/SessionMessages.h"
#include "data/model/account/MyInfo.h"
#include "data/tables/account/AccountIconFrameTable.h"
#include "data/tables/account/AccountIconTable.h"
#include "data/tables/system/ConfigTable.h"
#include "economy/purchase/VyrIAPManager.h"
#include "economy/wallet/QuilvexController.h"
#include "engine/system/Application.h"
#include "lobby/profile/LobbyFighterManager.h"
#include "net/web/JsonUtil.h"
#include "net/web/Post.h"
#include "net/web/ServerConfig.h"
#include "net/web/calls/ChannelAccount.h"
#include "net/web/calls/RenewCalls.h"
#include "platform/AdvertisingIdentifier.h"
#include "platform/DeviceInfo.h"
#include "platform/MarketingSDK.h"
#include "sdk/session/Util.h"

namespace {
// Fills what both session requests say about the player and the device.
template <class Request>
Request DescribeClient()
{
    const DBData::Acount* account = MyInfo::Account();
    Request request;
    request.Pid = account->PID;
    request.GameToken = account->GameToken;
    request.Os = account->OS;
    request.AppVersion = ServerConfig::AppVersion();
    request.CountryCode = account->Country;
    request.RegionCode = account->Region;
    request.TableVersion = DownloadManager::m_nTableVersion;
    request.DeviceId = VelquorS::Util::GetVQDeviceKey();
    request.Adid = AdvertisingIdentifier::GetADID();
    request.HandSet = Application::Machine().model;
    request.OsVersion = Application::Machine().system;
    request.CommonLog = MyInfo::VelquorS_CommonLog;
    return request;
}

void TakeRoute(const api::Route& route)
{
    NetworkManager::szCertKey = route.CertKey;
    MyInfo::SetAccountInfo(route.Usn, route.AccountId);
    DBData::Acount* account = MyInfo::Account();
    account->Nickname = route.NickName;
    account->SetFirstConnectTime(DateTimeExts::ToDateTime(route.FirstConnectDatetime));
    account->SetLastConnectTime(DateTimeExts::ToDateTime(route.LastConnectDatetime));
}

profileInfo DefaultProfileInfo()
{
    const auto* icon = TableData::AccountIconTable::GetDefaultIcon();
    const auto* frame = TableData::AccountIconFrameTable::GetDefaultIcon();
    return {.iconIndex = icon ? icon->index() : 0, .iconFrameIndex = frame ? frame->index() : 0};
}
} // namespace

WebCall SessionCalls::Send_SessionStart(std::string secureKey, Then<const api::SessionStartResponse&> then)
{
    auto request = DescribeClient<api::SessionStartRequest>();
    request.SecureKey = std::move(secureKey);
    request.Lang = DeviceInfo::GetDeviceCultureName();
    request.LangVersion = LanguageManager::LanguageVersion();
    NetworkManager::WEB<WebPipeline>()->SetSessionID(nullptr);
    return Post("session/start", request, ApplySilently(Parse_SessionStart, std::move(then)));
}

WebCall SessionCalls::Send_SessionCreate(std::string nickname, int32_t characterIndex, Then<> then)
{
    auto request = DescribeClient<api::SessionCreateRequest>();
    request.Lang = LanguageManager::ELanguage();
    request.LocaleCode = request.Lang;
    request.NickName = std::move(nickname);
    request.CharacterIndex = characterIndex;
    MarketingSDK::SendAppEvent(MarketingSDK::Event::login);
    const auto created = [then = std::move(then)](const api::SessionCreateResponse& reply) {
        if (Parse_SessionCreate(reply))
            then();
        else
            WebResults::ShowRestartErrorPopup("System.ClientCode.NetworkErrorCode02.Name");
    };
    return Post("session/create", request, OnReply<api::SessionCreateResponse>(created));
}

WebCall SessionCalls::Send_SessionInfo(std::string playerId, OTPMenuLocation location,
                                       Then<const api::SessionInfoResponse&> then)
{
    return Post(location == OTPMenuLocation::TitleMenu ? "session/info" : "session/channelInfo",
                api::SessionInfoRequest{.Userpid = std::move(playerId)},
                OnAnyReply<api::SessionInfoResponse>(std::move(then)));
}

bool SessionCalls::Parse_SessionStart(const api::SessionStartResponse& reply)
{
    MyInfo::Instance()->SetAccountUserType(static_cast<AccountUserType>(reply.AccountType));
    GameDefine::SetServerTime(reply.ServerUtcTime, reply.ServerZoneOffset);
    RenewCalls::SetDailyRenewTime(GameDefine::dtServerTimeNow());
    TakeTableSecureKey(reply);
    MyInfo::IAPManager()->SetPCBillingData(reply.PcBillingData);
    if (!reply.tokenCode.empty())
        QuilvexController::ZRT_TOKENCODE = reply.tokenCode;
    if (!reply.nftTokenCode.empty())
        QuilvexController::NFT_TOKENCODE = reply.nftTokenCode;

    if (!reply.Route) {
        // The publisher's number stands in until the account is created.
        MyInfo::SetAccountInfo(reply.PcSeq, "");
        return false;
    }
    TakeRoute(*reply.Route);
    if (reply.Route->NickName.empty())
        MyInfo::Account()->Nickname = MyInfo::Account()->PID;
    return true;
}

void SessionCalls::TakeTableSecureKey(const api::SessionStartResponse& reply)
{
    if (const auto& key = reply.SecurityDataTable)
        NetworkManager::SetDataTable({key->EncryptionKey, key->Iv});
    if (const auto& key = reply.SecurityLocalizing)
        NetworkManager::SetLocalizingTable({key->EncryptionKey, key->Iv});
}

bool SessionCalls::Parse_SessionCreate(const api::SessionCreateResponse& reply)
{
    if (!reply.Route)
        return false;
    TakeRoute(*reply.Route);
    MyInfo::Account()->SetLoginCount(1);
    ReplyAppliers::TakeProfileCharacter(reply.ProfileCharacter);
    ReplyAppliers::TakePlayerAccount(reply.PlayerAccount);
    ReplyAppliers::TakeAccountMoney(reply.AccountMoney);
    ReplyAppliers::RefreshCharactersFirstTime();

    const int64_t newSince = TableData::ConfigTable::GetLong(TableData::ConfigType::NewPlayerRegDate);
    MyInfo::Account()->SetNewPlayer(GameDefine::dtServerTimeNow() >= DateTimeExts::ToDateTime(newSince));
    LobbyFighterManager::UpdateData(reply.LobbyFighterInfoList);
    ReplyAppliers::TakeTutorial(reply.tutorial);
    return true;
}

ChannelAccount SessionCalls::Parse_SessionInfo(const api::SessionInfoResponse& reply)
{
    const profileInfo look = reply.profileInfo ? *reply.profileInfo : DefaultProfileInfo();
    return {.nickname = reply.NickName,
            .lastConnectTime = DateTimeExts::ToDateTime(reply.LastConnectDatetime),
            .accountLevel = reply.AccountLevel,
            .maxAccountLevel = reply.MaxAccountLevel,
            .characterIndex = reply.CharacterIndex,
            .icon = {AccountIconType::Icon, look.iconIndex, look.iconItemNo},
            .frame = {AccountIconType::Frame, look.iconFrameIndex, look.iconFrameItemNo}};
}

// --- Nothing calls these yet ---

WebCall SessionCalls::Send_SessionAgree(Then<bool> then)
{
    JsonUtil::StartObject();
    JsonUtil::Key("deviceId").Value(VelquorS::Util::GetVQDeviceKey());
    JsonUtil::EndObject();
    return NetworkManager::WEB<WebPipeline>()->SendPacketJson_BypassCrypt(
        "session/agree", JsonUtil::PullJson(), Apply(Parse_SessionAgree, std::move(then)), {});
}

bool SessionCalls::Parse_SessionAgree(const api::AgreeResponse& reply)
{
    return reply.Agree == 1;
}
