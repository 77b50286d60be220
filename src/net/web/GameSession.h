#pragma once
#include "data/messages/MessageFwd.h"
#include "net/web/WebCall.h"

#include <string>

namespace TAV::Vyr::Api::Protocol {
struct SessionStartResponse;
} // namespace TAV::Vyr::Api::Protocol

// The state of the web session, and the countries that the publisher reports for the player.
class GameSession {
public:
    // Is silent. On success the reply has been applied; it has a Route when the account exists.
    static WebCall StartGameSession(Then<const api::SessionStartResponse&> then, std::string secureKey = {});

    static bool IsStartedSession() { return s_isStartedSession; }

    static void ResetGameSession() { s_isStartedSession = false; }

    // Both are empty before the publisher's session exists. The joined country is that of the account.
    static std::string GetCountryCode();
    static std::string GetJoinedCountryCode();

    static bool CountryCodeIsJapan();
    static bool JoinedCountryCodeIsJapan();
    static bool JoinedCountryCodeIsTaiwan();

    // Nothing calls these yet.
    static bool JoinedCountryCodeIsKorea();
    static bool JoinedCountryCodeIsChina();

private:
    static inline bool s_isStartedSession = false;
};
