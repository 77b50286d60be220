#include "net/web/GameSession.h"

#include "core/text/StringDefine.h"
#include "core/text/StringExts.h"
#include "data/messages/SessionMessages.h"
#include "net/NetworkManager.h"
#include "net/web/calls/SessionCalls.h"
#include "sdk/session/Session.h"

static const bool s_resetsGameSession = OnReset(GameSession::ResetGameSession);

WebCall GameSession::StartGameSession(Then<const api::SessionStartResponse&> then, std::string secureKey)
{
    const auto started = [then = std::move(then)](const api::SessionStartResponse& reply) {
        s_isStartedSession = reply.ResultCode == 0;
        then(reply);
    };
    return NetworkManager::WEB<SessionCalls>()->Send_SessionStart(std::move(secureKey),
                                                                  {NetworkManager::WEB<Component>(), started});
}

std::string GameSession::GetCountryCode()
{
    const VelquorS::Session* session = VelquorS::Session::Instance();
    return session ? session->GetCountryCode() : std::string();
}

std::string GameSession::GetJoinedCountryCode()
{
    const VelquorS::Session* session = VelquorS::Session::Instance();
    return session ? session->GetJoinedCountryCode() : std::string();
}

bool GameSession::CountryCodeIsJapan()
{
    return StringExts::EqualsIgnoreCase(GetCountryCode(), "JP");
}

bool GameSession::JoinedCountryCodeIsJapan()
{
    return StringExts::EqualsIgnoreCase(GetJoinedCountryCode(), "JP");
}

bool GameSession::JoinedCountryCodeIsTaiwan()
{
    return StringExts::EqualsIgnoreCase(GetJoinedCountryCode(), StringDefine::RegionCode_Taiwan);
}

// --- Nothing calls these yet ---

bool GameSession::JoinedCountryCodeIsKorea()
{
    return StringExts::EqualsIgnoreCase(GetJoinedCountryCode(), "KR");
}

bool GameSession::JoinedCountryCodeIsChina()
{
    return StringExts::EqualsIgnoreCase(GetJoinedCountryCode(), "CN");
}
