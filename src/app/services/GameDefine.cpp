#include "app/services/GameDefine.h"

#include "core/time/DateTimeExts.h"
#include "engine/base/Reset.h"
#include "engine/system/Clock.h"
#include "net/web/GameSession.h"

#include <algorithm>
#include <cctype>
#include <cmath>

namespace {
// The times are seconds of real time since the start of the program.
struct GameClocks {
    DateTime m_receivedDateTime;
    double m_receivedStartUpTime = 0; // includes the computer's sleep
    double m_appBackgroundTime = 0;
    double m_appLastBackgroundTime = 0;
    double m_appLastGetTime = 0;
    bool m_backgrounded = false;
};

GameClocks s_clocks;

// Lets every test begin with the values that the variables have now.
template <class... Values>
bool RestoreForTests(Values&... variables)
{
    return OnReset([&variables..., ... first = variables] { ((variables = first), ...); }, /*forTestsOnly=*/true);
}

const bool s_installsServerClock = [] {
    DateTimeExts::ServerTimeNow = GameDefine::dtServerTimeNow;
    return true;
}();
} // namespace

const bool GameDefine::s_resets = RestoreForTests(
    s_clocks, DateTimeExts::ServerTimeNow, useNotice, useGoodReview, useCoupon, useGameGuide, useFakeAd, useEULA,
    useAPITerms, usePCWebview, useTutorial, useWhiteList, useIAPResultLog, useForumCommunity, firstForumView,
    activeSpecialRewardButton, IsShowCorvaneTestModeButton, guestChannel, requestIDFA, waitIDFAseconds, waitForSignIn,
    firstPromotionViewLoc, PopupStoreMaxCount, lowRes, hapticStrength, titleStringTag, useWalletCountry, tableVersion,
    cdnVersion, serverCheckMessage, appVersionUpMessage, maintenanceStartTime, maintenanceEndTime,
    maintenanceTimeFormat, isRecommandStorePatch, isForceStorePatch, isAvailableConnecting, zone, quilvexZone,
    velquorRankingServer, marketURL, termOfService_kr, termOfService_jp, termOfService_gl, privacyPolicy_kr,
    privacyPolicy_jp, privacyPolicy_gl, operationalPolicyUrl, QVX_ExternalURL_DEV, QVX_ExternalURL_REAL,
    QVX_Webview_URL_DEV, QVX_Webview_URL_REAL, downloaderRetryMax, downloaderTimeout, downloadThreadMax,
    downloadAutoRetrySeconds, WEB_CompressionSize, UseProtoToJSON, DeviceGraphicsFormat, isFirstRun,
    isTestSceneEditorOnly, InputKeySync_NoDuplicateSend, InputKeySync_ChnageableDelay, IsForceCancelFinishUltimateSkill,
    movePacketUDP, positionPacketInterval, gameCamera, mapCamera, TagInReadyPosition, LeftRestrictPosition,
    RightRestrictPosition, LeftWallPosition, RightWallPosition);

void GameDefine::SetServerTime(int64_t unixMilliseconds, int64_t zoneOffsetHours)
{
    DateTimeExts::SetServerTimeOffset(zoneOffsetHours);
    UpdateServerTime(unixMilliseconds);
}

void GameDefine::UpdateServerTime(int64_t unixMilliseconds)
{
    // A reply without a time leaves the clock as it is.
    if (unixMilliseconds == 0)
        return;
    s_clocks.m_receivedStartUpTime = Clock::RealTimeWithSleep();
    s_clocks.m_receivedDateTime = DateTimeExts::ToDateTime(unixMilliseconds);
}

DateTime GameDefine::dtServerTimeNow()
{
    return s_clocks.m_receivedDateTime +
           TimeSpan::OfSeconds(Clock::RealTimeWithSleep() - s_clocks.m_receivedStartUpTime);
}

void GameDefine::OnAppBackground()
{
    s_clocks.m_backgrounded = true;
    s_clocks.m_appLastBackgroundTime = Clock::RealTime();
}

void GameDefine::OnAppForeground()
{
    if (!std::exchange(s_clocks.m_backgrounded, false))
        return;
    const double away = Clock::RealTime() - s_clocks.m_appLastBackgroundTime;
    s_clocks.m_appBackgroundTime += away;
    s_clocks.m_appLastGetTime += away;
}

int32_t GameDefine::AppRunningTime()
{
    const double now = Clock::RealTime();
    return static_cast<int32_t>(std::floor(now - std::exchange(s_clocks.m_appLastGetTime, now)));
}

const std::string& GameDefine::TermsOfServiceURL()
{
    return GameSession::CountryCodeIsJapan() ? termOfService_jp : termOfService_gl;
}

const std::string& GameDefine::PrivacyPolicyURL()
{
    return GameSession::CountryCodeIsJapan() ? privacyPolicy_jp : privacyPolicy_gl;
}

bool GameDefine::UseWalletCountry(std::string_view countryCode)
{
    std::string code(countryCode);
    std::ranges::transform(code, code.begin(), [](unsigned char letter) { return std::toupper(letter); });
    return std::ranges::find(useWalletCountry, code) != useWalletCountry.end();
}

// --- Nothing calls these yet ---

float GameDefine::AppBackgroundTime()
{
    return static_cast<float>(s_clocks.m_appBackgroundTime);
}
