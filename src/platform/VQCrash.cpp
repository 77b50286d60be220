#include "platform/VQCrash.h"

#include "engine/system/Application.h"
#include "platform/JavaCalls.h"

#include <atomic>
#include <thread>

namespace {
constexpr std::string_view VQCRASH_JAVA_CLASS = "net.velquor.crash.CrashReporter";
constexpr std::string_view VQCRASH_ENGINE_JAVA_CLASS = "net.velquor.crash.impl.CrashReportEnginePlugin";
constexpr std::string_view VQCRASH_CONFIG_JAVA_CLASS = "net.velquor.crash.CrashReportConfig";

// Statics are made on the main thread, which stays attached to the Java machine.
const std::thread::id s_crashMainThread = std::this_thread::get_id();

// After a crash no thread is detached any more: the reporter may still be at work on it.
std::atomic<bool> s_isCrashCalled = false;

// These exist from the initialisation on.
struct CrashSubscriptions {
    Subscription unhandled;
    Subscription logged;
};

std::optional<CrashSubscriptions> s_crashSubscriptions;

const bool s_resetsCrashReporter = OnReset(
    [] {
        s_crashSubscriptions.reset();
        s_isCrashCalled = false;
    },
    true);

java::Value CallReporter(std::string_view type, std::string_view method, java::Arguments arguments = {})
{
    if (std::this_thread::get_id() == s_crashMainThread)
        return java::CallStatic(type, method, std::move(arguments));
    if (java::AttachThread() != 0)
        return {};

    struct Detacher {
        ~Detacher()
        {
            if (!s_isCrashCalled)
                java::DetachThread();
        }
    } detacher;

    return java::CallStatic(type, method, std::move(arguments));
}

template <class... Texts>
void SendTexts(std::string_view type, std::string_view method, const Texts&... texts)
{
    CallReporter(type, method, {std::string(texts)...});
}

// The innermost cause stands first.
std::string MakeStacktrace(const std::exception& exception)
{
    std::string causes;
    try {
        std::rethrow_if_nested(exception);
    } catch (const std::exception& cause) {
        causes = MakeStacktrace(cause) + "\r\n";
    } catch (...) {
        causes = "an unknown exception\r\n";
    }
    return fmt::format("{}{} : {}\r\n", causes, Lists::ReadableName(typeid(exception)), exception.what());
}

void ReportException(std::string_view method, const std::exception& exception)
{
    SendTexts(VQCRASH_ENGINE_JAVA_CLASS, method, Lists::ReadableName(typeid(exception)), exception.what(),
              MakeStacktrace(exception));
}

void ReportLoggedException(LogLevel level, const std::string& text)
{
    if (level != LogLevel::Exception)
        return;
    try {
        SendTexts(VQCRASH_ENGINE_JAVA_CLASS, "_logCrashException", text, text, "");
    } catch (const std::exception& error) {
        fmt::print("Unable to log a crash exception to VQCrash to to an unexpected error: {}\n", error.what());
    }
}

// The exception is still there to be asked, unless the program was ended without one.
void ReportUnhandledException(const std::string& text)
{
    try {
        if (std::current_exception())
            throw;
    } catch (const std::exception& exception) {
        return ReportException("_logCrashException", exception);
    } catch (...) { // has no type to tell
    }
    SendTexts(VQCRASH_ENGINE_JAVA_CLASS, "_logCrashException", "UnhandledException", text, "");
}

// Is empty when the reporter can be started.
std::string ReasonNotToStartReporter()
{
    if (Application::Machine().platform != "Android")
        return "VQCrashAndroid only supports the Android platform. VQCrash will not be enabled";
    if (VQCrash::IsInitialized())
        return "VQCrash is already initialized.";
    if (!java::HasClass(VQCRASH_ENGINE_JAVA_CLASS))
        return fmt::format("VQCrash failed to initialize.  Unable to find class {}", VQCRASH_ENGINE_JAVA_CLASS);
    return {};
}
} // namespace

void VQCrash::Init(std::string_view gameCode, const VQCrashConfig* config)
{
    if (const std::string reason = ReasonNotToStartReporter(); !reason.empty()) {
        fmt::print("{}\n", reason);
        return;
    }
    Log::Info("Initializing VQCrash with gameCode = {}", gameCode);
    const JavaObject settings = java::New(VQCRASH_CONFIG_JAVA_CLASS);
    if (config)
        settings->Call("setLogcatLogReporting", {config->useLogcatReporting});
    settings->Call("setEngineScriptingBackend", {"C++"});
    settings->Call("setEngineVersion", {Application::Machine().version});
    java::CallStatic(VQCRASH_ENGINE_JAVA_CLASS, "initialize",
                     {java::CurrentActivity(), std::string(gameCode), settings});

    s_crashSubscriptions = {Log::unhandled.Subscribe(ReportUnhandledException),
                            Log::written.Subscribe(ReportLoggedException)};
}

bool VQCrash::IsInitialized()
{
    return s_crashSubscriptions.has_value();
}

void VQCrash::SetUserKey(std::string_view userKey)
{
    SendTexts(VQCRASH_ENGINE_JAVA_CLASS, "setUserKey", userKey);
}

void VQCrash::LeaveBreadcrumb(std::string_view breadcrumb)
{
    SendTexts(VQCRASH_ENGINE_JAVA_CLASS, "leaveBreadcrumb", breadcrumb);
}

void VQCrash::ReportCustomLog(std::string_view logName, std::string_view logDescription)
{
    SendTexts(VQCRASH_ENGINE_JAVA_CLASS, "reportCustomLog", logName, logDescription);
}

void VQCrash::LogHandledException(const std::exception& exception)
{
    ReportException("_logHandledException", exception);
}

// --- Nothing calls these yet ---

void VQCrashContext::SetContextData(std::string_view key, std::string_view value) const
{
    VQCrash::SetContextData(key, value);
}

void VQCrash::SetMetaInfo(std::string_view key, std::string_view value)
{
    SendTexts(VQCRASH_JAVA_CLASS, "setMetaInfo", key, value);
}

void VQCrash::SubmitMetaInfo()
{
    SendTexts(VQCRASH_JAVA_CLASS, "submitMetaInfo");
}

void VQCrash::SetContextData(std::string_view key, std::string_view value)
{
    SendTexts(VQCRASH_JAVA_CLASS, "setContextData", key, value);
}

void VQCrash::SetAppVersion(std::string_view appVersion)
{
    SendTexts(VQCRASH_JAVA_CLASS, "setAppVersion", appVersion);
}

std::string VQCrash::GetVersion()
{
    return java::As<std::string>(CallReporter(VQCRASH_JAVA_CLASS, "getVersion"));
}

void VQCrash::LogCrash(const std::exception& exception)
{
    ReportException("_logCrashException", exception);
}

void VQCrash::SetOnCrashWithContextListener(VQCrashWithContextListener listener)
{
    if (!listener)
        return;
    const auto onCall = [listener = std::move(listener)](std::string_view method, const java::Arguments&) {
        if (method == "onCrash") {
            s_isCrashCalled = true;
            listener(VQCrashContext());
        }
        return java::Value();
    };
    CallReporter(VQCRASH_JAVA_CLASS, "setOnCrashWithContextListener",
                 {java::Proxy("net.velquor.crash.CrashReporter$OnCrashWithContextListener", onCall)});
}
