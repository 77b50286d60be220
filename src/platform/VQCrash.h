#pragma once
#include <exception>
#include <functional>
#include <string>

struct VQCrashConfig {
    bool useLogcatReporting = false;
};

// Lets a crash listener add to the report. Nothing calls this yet.
struct VQCrashContext {
    void SetContextData(std::string_view key, std::string_view value) const;
};

// Feeds the publisher's crash reporter on the Java side, whose errors reach the caller.
//
// Init runs on the main thread. The others may be called from any thread, and don't wait for Init. A call from a thread
// that can't be attached to the Java machine is dropped.
struct VQCrash {
    using VQCrashWithContextListener = std::function<void(const VQCrashContext&)>;

    // From here on, every exception that is logged or never caught is reported too. Only the first call has an effect.
    static void Init(std::string_view gameCode, const VQCrashConfig* config = nullptr);

    static bool IsInitialized();

    static void SetUserKey(std::string_view userKey);
    static void LeaveBreadcrumb(std::string_view breadcrumb);
    static void ReportCustomLog(std::string_view logName, std::string_view logDescription);

    // Exceptions carry no stack frames, so a report holds the type, the message and the chain of nested causes.
    static void LogHandledException(const std::exception& exception);

    // Only VQCrashContext calls this, which nothing calls yet.
    static void SetContextData(std::string_view key, std::string_view value);

    // Nothing calls these yet.

    static void SetMetaInfo(std::string_view key, std::string_view value);
    static void SubmitMetaInfo();
    static void SetAppVersion(std::string_view appVersion);
    static std::string GetVersion();
    static void LogCrash(const std::exception& exception);

    // The listener runs on the thread that reports the crash. An empty one changes nothing.
    static void SetOnCrashWithContextListener(VQCrashWithContextListener listener);
};
