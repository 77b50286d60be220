#include "net/web/GameSession.h"

#include "core/diagnostics/NotBuilt.h"

bool GameSession::CountryCodeIsJapan()
{
    return NotBuilt("GameSession::CountryCodeIsJapan", false);
}

bool GameSession::JoinedCountryCodeIsJapan()
{
    return NotBuilt("GameSession::JoinedCountryCodeIsJapan", false);
}
