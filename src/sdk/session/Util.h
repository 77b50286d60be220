#pragma once
#include "core/ids.h"
#include "core/ids/sdk.h"

#include <functional>
#include <string>

namespace VelquorS {
using IDFAPermissionState = ids::VelquorS_IDFAPermissionState;
using IDFAPermissionCallback = std::function<void(IDFAPermissionState)>;

// What the SDK knows about the device.
struct Util {
    static std::string GetTimeZone();
    static std::string GetVQDeviceKey();

    // Only iPhones have these two. Here they give nothing or NotSupported, inside the call.
    static std::string GetPlatformADID();
    static void RequestIDFAPermission(const IDFAPermissionCallback& callback);

    // Only iPhones have this. Here it gives NotSupported. Nothing calls this yet.
    static IDFAPermissionState GetIDFAPermissionState();
};
} // namespace VelquorS
