#pragma once
#include <string>

namespace phone {
// What the stand-in for the phone tells the client about itself.
struct DeviceOptions {
    std::string city;
    std::string language = "en";
    std::string country = "US";
};

// Defines the phone's own Java classes on a desktop: the application's activity, the system's build, the battery and
// the crash reporter. Exceptions that are reported go into "crashes.log" in the data folder; nothing leaves the
// machine. The classes stay until the next test begins.
void InstallDeviceHost(const DeviceOptions& options = {});
} // namespace phone
