#include "sdk/session/Session.h"

#include "core/diagnostics/NotBuilt.h"

namespace VelquorS {
Session* Session::Instance()
{
    return NotBuilt<Session*>("Session::Instance", nullptr);
}

std::string Session::GetCountryCode() const
{
    return NotBuilt("Session::GetCountryCode", std::string());
}

std::string Session::GetJoinedCountryCode() const
{
    return NotBuilt("Session::GetJoinedCountryCode", std::string());
}
} // namespace VelquorS
