#pragma once
#include <string>

// An older facade of VQCrash. It does nothing.
namespace Velquor::CrashReporter {
struct VQCrashReporterConfig {
    bool UsePlayerLogReporting = false;
};

struct VQCrashReporter {
    static std::string GetVersion() { return {}; }

    static void Initialize(std::string_view /*gameCode*/, const VQCrashReporterConfig& = {}) {}

    static void SetUserKey(std::string_view) {}

    static void SetAppVersion(std::string_view) {}

    static void LeaveBreadcrumb(std::string_view) {}
};
} // namespace Velquor::CrashReporter
