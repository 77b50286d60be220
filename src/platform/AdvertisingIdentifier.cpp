#include "platform/AdvertisingIdentifier.h"

#include "engine/system/Application.h"
#include "sdk/session/Util.h"

static std::string s_advertisingId;
static const bool s_resetsAdvertisingId = OnReset([] { s_advertisingId.clear(); }, true);

void AdvertisingIdentifier::SetADID()
{
    World::Post([] { s_advertisingId = Application::Machine().advertisingId; });
}

std::string AdvertisingIdentifier::GetADID()
{
    if (s_advertisingId.empty())
        return VelquorS::Util::GetPlatformADID();
    return s_advertisingId;
}
