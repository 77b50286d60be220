#include "net/web/calls/RenewCalls.h"

#include "app/scenes/SceneManager.h"
#include "app/services/GameDefine.h"
#include "core/time/DateTimeExts.h"
#include "data/messages/LobbyMessages.h"
#include "data/model/account/MyInfo.h"
#include "economy/purchase/VyrIAPManager.h"
#include "engine/math/Random.h"
#include "engine/system/Clock.h"
#include "lobby/frame/NewMarkManager.h"
#include "net/web/Post.h"

namespace {
constexpr double LobbyRenewPeriod = 300; // seconds
constexpr double PointsRenewalPause = 5; // seconds
constexpr int32_t DuplicateLoginCode = 1610;
constexpr int32_t KickAllCode = -150;

const bool s_resetsRenewals = OnReset([] {
    RenewCalls::EnableRenew = false;
    RenewCalls::ResetDailyRenewTime();
});

void Parse_PlayerRenew(const api::RenewResponse& reply)
{
    GameDefine::UpdateServerTime(reply.ServerTime);
    ReplyAppliers::TakeAndSetReddotList(reply.RedDotList);
    ReplyAppliers::TakeAccountMoney(reply.accountMoney);
}

void RecvPlayerRenew(const api::RenewResponse& reply)
{
    if (reply.ResultCode == DuplicateLoginCode)
        WebResults::ProcessLoginDuplication();
    else if (reply.ResultCode == KickAllCode)
        SceneManager::KickUser(/*kickImmediately=*/true, /*kickedAllUser=*/true);
}

void Parse_PlayerDailyRenew(const api::DailyRenewResponse& reply)
{
    ReplyAppliers::TakeAccountMoney(reply.AccountMoney);
    MyInfo::Account()->SetLoginCount(reply.AccumulateLogin);
}
} // namespace

bool RenewCalls::StartLobbyRenewInterval()
{
    if (IsInternalLobbyRenew())
        return false;
    m_lobbyRenewInterval =
        NetworkManager::WEB<Component>()->After(0, [this] { InternalLobbyRenew(); }, LobbyRenewPeriod);
    return true;
}

void RenewCalls::CancelLobbyRenewInterval()
{
    m_lobbyRenewInterval.Stop();
}

bool RenewCalls::IsInternalLobbyRenew() const
{
    return m_lobbyRenewInterval.IsRunning();
}

void RenewCalls::CallLobbyRenew()
{
    InternalLobbyRenew();
}

void RenewCalls::InternalLobbyRenew()
{
    if (NewMarkManager::IsInstantiated() && !SceneManager::IsInGameSceneCurrent())
        SendLobbyRenew();
}

bool RenewCalls::IsLobbyRenewPending() const
{
    return m_lobbyRenew.IsPending();
}

bool RenewCalls::RenewPoints()
{
    if (IsLobbyRenewPending() || Clock::RealTime() < m_nextPointsRenewal)
        return false;
    m_nextPointsRenewal = Clock::RealTime() + PointsRenewalPause;
    InternalLobbyRenew();
    return IsLobbyRenewPending();
}

void RenewCalls::SendLobbyRenew()
{
    m_lobbyRenew = Send_PlayerRenew({NetworkManager::WEB<Component>(), RecvPlayerRenew});
}

WebCall RenewCalls::Send_PlayerRenew(Then<const api::RenewResponse&> then)
{
    return Post("player/renew", api::AccountRenewRequest{}, ApplySilently(Parse_PlayerRenew, std::move(then)),
                {.showIndicator = false});
}

void RenewCalls::RenewOnResume()
{
    const bool isBuying = MyInfo::IsInstantiated() && MyInfo::IAPManager()->IsPCBillingProcess();
    if (EnableRenew && !isBuying)
        InternalLobbyRenew();
}

void RenewCalls::SetDailyRenewTime(DateTime serverTime)
{
    const DateTime midnight = serverTime - TimeSpan{serverTime.ticks % TimeSpan::OfDays(1).ticks};
    const int32_t days = serverTime.Hour() >= DEFAULT_DAILY_RESET ? 1 : 0;
    dailyRenewTime = midnight + TimeSpan::OfDays(days) + TimeSpan::OfHours(DEFAULT_DAILY_RESET) +
                     TimeSpan::OfSeconds(Random::Show.Range(0, 60));

    // On the calendar's last day no reset is left, and every request would be pushed back by another renewal.
    if (dailyRenewTime->Hour() != DEFAULT_DAILY_RESET)
        ResetDailyRenewTime();
}

void RenewCalls::ResetDailyRenewTime()
{
    dailyRenewTime.reset();
}

bool RenewCalls::ResetTimePassed()
{
    return dailyRenewTime && DateTimeExts::IsTimePassed(*dailyRenewTime);
}

std::shared_ptr<NetworkRequest> RenewCalls::Get_PlayerDailyRenew()
{
    return NetworkManager::WEB<WebPipeline>()->CreateJsonRequest(
        "player/dailyRenew", WebPipeline::EmptyJson, OnReply<api::DailyRenewResponse>(Parse_PlayerDailyRenew), {});
}
