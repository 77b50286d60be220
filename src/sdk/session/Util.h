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

    // Only iPhones have these three. Here they give nothing or NotSupported, inside the call.
    static std::string GetPlatformADID();
    static IDFAPermissionState GetIDFAPermissionState();
    static void RequestIDFAPermission(const IDFAPermissionCallback& callback);
};
} // namespace VelquorS
