#include "platform/DeviceInfo.h"

#include "app/services/GameDefine.h"
#include "app/settings/LocalPrefsManager.h"
#include "core/scene/NativeScreen.h"
#include "engine/system/Application.h"
#include "platform/JavaCalls.h"
#include "platform/games/Social.h"
#include "sdk/views/ExternalViews.h"

#include <sys/utsname.h>

bool DeviceInfo::SupportASTC()
{
    return Application::Machine().readsAstc;
}

std::string DeviceInfo::GetCityCode()
{
    return CallJava<std::string>(java::CurrentActivity(), "getCityCode");
}

std::string DeviceInfo::GetDeviceCultureName()
{
    const auto context = CallJava<JavaObject>(java::CurrentActivity(), "getApplicationContext");
    const auto configuration = CallJava<JavaObject>(CallJava<JavaObject>(context, "getResources"), "getConfiguration");
    const auto locale = configuration ? java::As<JavaObject>(configuration->Read("locale")) : nullptr;
    return fmt::format("{0}_{1}", CallJava<std::string>(locale, "getLanguage"),
                       CallJava<std::string>(locale, "getCountry"));
}

int64_t DeviceInfo::GetAvailableSpace(bool external)
{
    return CallJava<int64_t>(java::CurrentActivity(), "getAvailableSpace", {external});
}

void DeviceInfo::ShowReviewController()
{
    if (LocalPrefsManager::ShowReview() || !GameDefine::useGoodReview)
        return;
    LocalPrefsManager::SetShowReview(true);
    Ombrine::ExternalViews::VQSReviewView([](auto) {});
}

void DeviceInfo::FirebaseEvent(std::string_view id, std::string_view name)
{
    java::CurrentActivity()->Call("firebaseEvent", {std::string(id), std::string(name)});
}

void DeviceInfo::SetFirebaseUserId(std::string_view id)
{
    java::CurrentActivity()->Call("setFirebaseUserId", {std::string(id)});
}

// --- Nothing calls these yet ---

static constexpr std::string_view BuildClass = "android.os.Build";

// Is -1 when the battery's report lacks the value.
static int32_t BatteryExtra(const char* name)
{
    const JavaObject filter = java::New("android.content.IntentFilter", {"android.intent.action.BATTERY_CHANGED"});
    const auto intent = CallJava<JavaObject>(java::CurrentActivity(), "registerReceiver", {java::Value(), filter});
    return intent ? CallJava<int32_t>(intent, "getIntExtra", {name, -1}) : -1;
}

int32_t DeviceInfo::GetBatteryLevel()
{
    const int32_t level = BatteryExtra("level");
    const int32_t scale = BatteryExtra("scale");
    if (level == -1 || scale == -1 || scale == 0)
        return 50;
    return java::ConvertNumber<int32_t>(static_cast<float>(level) * 100 / static_cast<float>(scale));
}

DeviceInfo::BatteryStatus DeviceInfo::GetBatteryStatus()
{
    switch (BatteryExtra("status")) {
    case 2: return BatteryStatus::Charging;
    case 3:
    case 4: return BatteryStatus::Discharging;
    case 5: return BatteryStatus::Full;
    default: return BatteryStatus::Unknown;
    }
}

Rect DeviceInfo::GetSafeArea()
{
    return {0, 0, static_cast<float>(NativeScreen::width()), static_cast<float>(NativeScreen::height())};
}

std::string DeviceInfo::GetDeviceName()
{
    return java::As<std::string>(java::ReadStatic(BuildClass, "DEVICE"));
}

// One line for each property of the system's build, or nothing when any can't be read.
static std::string DescribeBuild()
{
    std::string lines;
    try {
        for (const char* field : {"BOARD", "BRAND", "CPU_ABI", "DEVICE", "DISPLAY", "FINGERPRINT", "HOST", "ID",
                                  "MANUFACTURER", "MODEL", "PRODUCT", "TAGS", "TYPE", "USER"})
            lines += fmt::format("{} : {}\n", field, java::As<std::string>(java::ReadStatic(BuildClass, field)));
    } catch (const java::Error&) {
        return {};
    }
    return lines;
}

std::string DeviceInfo::GetDeviceInfomation()
{
    utsname system{};
    uname(&system);
    const char* user = std::getenv("USER");
    const Device& device = Application::Machine();
    const std::string build = DescribeBuild();
    return fmt::format("name : {} domain : {} machine : {} os : {} deviceName : {} deviceType : {} deviceModel : {} "
                       "deviceUniqueId : {} systemMemorySize : {} social : {}{}{}",
                       user ? user : "", system.domainname, system.nodename, device.system, device.name, device.type,
                       device.model, device.uniqueId, device.memoryMegabytes, Social::LocalUserName(),
                       build.empty() ? "" : " ", build);
}

std::string DeviceInfo::GetISKey()
{
    return CallJava<std::string>(java::CurrentActivity(), "getISKey");
}

std::string DeviceInfo::GetSdkKey(std::string_view name)
{
    return CallJava<std::string>(java::CurrentActivity(), "getSdkKey", {std::string(name)});
}
