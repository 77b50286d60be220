#include "sdk/session/Util.h"

#include "sdk/bridge/Kit.h"

namespace VelquorS {
static constexpr Kit UtilKit{.name = "Util", .word = "util"};

static void TraceNoTracking(std::string_view operation)
{
    Log::Debug(
        fmt::format("[Util{}] {} is not supported API", UtilKit.IsAndroid() ? "Android" : "Platform", operation));
}

std::string Util::GetTimeZone()
{
    CallbackManager::VelquorSceneObject();
    return UtilKit.Get<std::string>("getTimeZone");
}

std::string Util::GetVQDeviceKey()
{
    CallbackManager::VelquorSceneObject();
    return UtilKit.Get<std::string>("getVQDeviceKey");
}

std::string Util::GetPlatformADID()
{
    CallbackManager::VelquorSceneObject();
    UtilKit.TraceNotSupported();
    return {};
}

void Util::RequestIDFAPermission(const IDFAPermissionCallback& callback)
{
    TraceNoTracking("RequestIDFAPermission");
    if (callback)
        callback(IDFAPermissionState::NotSupported);
}

// --- Nothing calls these yet ---

IDFAPermissionState Util::GetIDFAPermissionState()
{
    TraceNoTracking("GetIDFAPermissionState");
    return IDFAPermissionState::NotSupported;
}
} // namespace VelquorS
