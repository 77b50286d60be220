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
} // namespace VelquorS
