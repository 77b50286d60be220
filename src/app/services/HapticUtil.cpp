#include "app/services/HapticUtil.h"

#include "app/services/GameDefine.h"
#include "app/settings/OptionManager.h"
#include "core/ids/settings.h"
#include "engine/services/Java.h"
#include "engine/system/Application.h"

#include <charconv>

namespace {
constexpr int32_t FirstLevelWithEffects = 26;
constexpr int32_t DefaultAmplitude = -1;
constexpr int64_t PopMilliseconds = 100;
constexpr std::string_view VibrationEffectClass = "android.os.VibrationEffect";

// Is null until Init has succeeded.
std::shared_ptr<java::Object> s_Vibrator;

int32_t s_AndroidVersion = 0;
const bool s_resetsVibrator = OnReset([] { s_Vibrator = nullptr; }, /*forTestsOnly=*/true);

// Returns 0 when the system's text names no level.
int32_t ReadApiLevel(std::string_view system)
{
    constexpr std::string_view Mark = "API-";
    const size_t at = system.find(Mark);
    if (at == system.npos)
        return 0;
    const std::string_view digits = system.substr(at + Mark.size(), 2);
    int32_t level = 0;
    std::from_chars(digits.data(), digits.data() + digits.size(), level);
    return level;
}
} // namespace

void HapticUtil::Init()
{
    if (s_Vibrator)
        return;
    s_AndroidVersion = ReadApiLevel(Application::Machine().system);
    if (s_AndroidVersion <= 0 || (s_AndroidVersion >= FirstLevelWithEffects && !java::HasClass(VibrationEffectClass)))
        return;
    try {
        const java::Value service = java::CurrentActivity()->Call("getSystemService", {std::string("vibrator")});
        s_Vibrator = java::As<std::shared_ptr<java::Object>>(service);
    } catch (const java::Error&) {
        // The device has no vibrator.
    }
}

void HapticUtil::Vibrate(int64_t milliseconds)
{
    Init();
    if (!s_Vibrator)
        return;
    try {
        java::Value pulse = milliseconds;
        if (s_AndroidVersion >= FirstLevelWithEffects)
            pulse = java::CallStatic(VibrationEffectClass, "createOneShot", {milliseconds, DefaultAmplitude});
        s_Vibrator->Call("vibrate", {pulse});
    } catch (const java::Error&) {
        s_Vibrator = nullptr;
    }
}

void HapticUtil::VibratePeek()
{
    if (OptionManager::Instance()->GetBool(SettingType::Vibrate))
        Vibrate(GameDefine::hapticStrength);
}

// --- Nothing calls these yet ---

void HapticUtil::VibratePop()
{
    if (OptionManager::Instance()->GetBool(SettingType::Vibrate))
        Vibrate(PopMilliseconds);
}
