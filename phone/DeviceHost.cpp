#include "phone/DeviceHost.h"

#include "engine/base/Files.h"
#include "engine/services/JavaHost.h"
#include "engine/system/Application.h"

#include <fstream>

namespace phone {
namespace {
constexpr const char* Activity = "android.app.Activity";

// Defines a method that always gives the same answer. Without one it does nothing.
void DefineFixed(const char* type, const char* method, const char* kinds, java::Value answer = {})
{
    JavaHost::Method(type, method, kinds, [answer](java::Object*, const java::Arguments&) { return answer; });
}

// Defines a method that answers a new object of another class.
void DefineMaker(const char* type, const char* method, const char* kinds, const char* madeType)
{
    JavaHost::Method(type, method, kinds,
                     [madeType](java::Object*, const java::Arguments&) { return java::Value(java::New(madeType)); });
}

void DefineActivity(const DeviceOptions& options)
{
    DefineFixed(Activity, "getCityCode", "", options.city);
    DefineFixed(Activity, "getISKey", "", "");
    DefineFixed(Activity, "getSdkKey", "s", "");
    DefineFixed(Activity, "getPackageName", "", Application::Machine().identifier);
    JavaHost::Field(Activity, "mOnStartFlag", false);
    DefineFixed(Activity, "setOnStartFlag", "b");
    DefineFixed(Activity, "firebaseEvent", "ss");
    DefineFixed(Activity, "setFirebaseUserId", "s");
    JavaHost::Method(Activity, "getAvailableSpace", "b", [](java::Object*, const java::Arguments&) {
        return java::Value(Files::FreeSpace(Application::DataFolder()));
    });

    for (const char* field : {"BOARD", "BRAND", "CPU_ABI", "DEVICE", "DISPLAY", "FINGERPRINT", "HOST", "ID",
                              "MANUFACTURER", "MODEL", "PRODUCT", "TAGS", "TYPE", "USER"})
        JavaHost::Field("android.os.Build", field, "desktop");
}

// A desktop has no packaged resources, only a language and a country.
void DefineResources(const DeviceOptions& options)
{
    constexpr const char* Resources = "android.content.res.Resources";
    constexpr const char* Configuration = "android.content.res.Configuration";
    DefineFixed("java.util.Locale", "getLanguage", "", options.language);
    DefineFixed("java.util.Locale", "getCountry", "", options.country);
    JavaHost::Field(Configuration, "locale", java::New("java.util.Locale"));
    DefineMaker(Resources, "getConfiguration", "", Configuration);
    DefineFixed(Resources, "getIdentifier", "sss", 0);
    DefineMaker(Activity, "getResources", "", Resources);
    DefineMaker(Activity, "getApplicationContext", "", Activity);
}

// The battery is always full.
void DefineBattery()
{
    DefineFixed("android.content.IntentFilter", "new", "s");
    DefineMaker(Activity, "registerReceiver", "oo", "android.content.Intent");
    JavaHost::Method("android.content.Intent", "getIntExtra", "si",
                     [](java::Object*, const java::Arguments& arguments) {
                         const auto name = java::As<std::string>(arguments[0]);
                         if (name == "status")
                             return java::Value(5);
                         return name == "level" || name == "scale" ? java::Value(100) : arguments[1];
                     });
}

// The gamepads vibrate in place of the device.
void DefineVibrator()
{
    constexpr const char* Vibrator = "android.os.Vibrator";
    constexpr const char* Effect = "android.os.VibrationEffect";
    constexpr const char* Length = "milliseconds";
    DefineMaker(Activity, "getSystemService", "s", Vibrator);
    JavaHost::Field(Effect, Length, int64_t{0});
    JavaHost::Method(Effect, "createOneShot", "li", [](java::Object*, const java::Arguments& arguments) {
        const auto effect = java::New(Effect);
        effect->Write(Length, arguments[0]);
        return java::Value(effect);
    });
    JavaHost::Method(Vibrator, "vibrate", "o", [](java::Object*, const java::Arguments& arguments) {
        const auto effect = java::As<std::shared_ptr<java::Object>>(arguments[0]);
        Application::Vibrate(int32_t(java::As<int64_t>(effect->Read(Length))));
        return java::Value();
    });
}

java::Value WriteCrashLog(java::Object*, const java::Arguments& arguments)
{
    constexpr int64_t LargestLog = 1 << 20; // bytes
    const std::string path = Application::DataFolder() + "/crashes.log";
    std::ofstream log(path, Files::Size(path) < LargestLog ? std::ios::app : std::ios::trunc);
    log << java::As<std::string>(arguments[0]) << ": " << java::As<std::string>(arguments[1]) << '\n';
    return {};
}

void DefineCrashReporter()
{
    constexpr const char* Plugin = "net.velquor.crash.impl.CrashReportEnginePlugin";
    DefineFixed(Plugin, "initialize", "oso");
    DefineFixed(Plugin, "setUserKey", "s");
    DefineFixed(Plugin, "leaveBreadcrumb", "s");
    DefineFixed(Plugin, "reportCustomLog", "ss");
    JavaHost::Method(Plugin, "_logHandledException", "sss", WriteCrashLog);
    JavaHost::Method(Plugin, "_logCrashException", "sss", WriteCrashLog);

    constexpr const char* Reporter = "net.velquor.crash.CrashReporter";
    DefineFixed(Reporter, "setOnCrashWithContextListener", "o");
    DefineFixed(Reporter, "setMetaInfo", "ss");
    DefineFixed(Reporter, "submitMetaInfo", "");
    DefineFixed(Reporter, "setContextData", "ss");
    DefineFixed(Reporter, "setAppVersion", "s");
    DefineFixed(Reporter, "getVersion", "", "1.0.0");

    constexpr const char* Config = "net.velquor.crash.CrashReportConfig";
    DefineFixed(Config, "setLogcatLogReporting", "b");
    DefineFixed(Config, "setEngineScriptingBackend", "s");
    DefineFixed(Config, "setEngineVersion", "s");
}
} // namespace

void InstallDeviceHost(const DeviceOptions& options)
{
    DefineActivity(options);
    DefineResources(options);
    DefineBattery();
    DefineVibrator();
    DefineCrashReporter();
}
} // namespace phone
