#include "startup/UIPopup_ServerClose.h"

#include "app/scenes/SceneManager.h"
#include "app/services/GameDefine.h"
#include "core/text/Global.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "sdk/views/ExternalViews.h"

#include <ctime>

REGISTER(UIPopup_ServerClose, "P_ServerClose_canvas");

// Reads "yyyy-MM-dd HH:mm:ss zzz", and gives the time on the device's clock.
static std::optional<DateTime> ReadMaintenanceTime(const std::string& text)
{
    std::tm written{};
    const char* rest = strptime(text.c_str(), "%Y-%m-%d %H:%M:%S %z", &written);
    if (!rest || *rest)
        return std::nullopt;
    const std::time_t zoneOffset = written.tm_gmtoff;
    const std::time_t utc = timegm(&written) - zoneOffset;
    return DateTimeExts::ToDeviceTime(DateTimeExts::kUnixEpochOrigin + TimeSpan::OfMilliseconds(utc * 1000));
}

std::string UIPopup_ServerClose::WithMaintenanceTimes(const std::string& message)
{
    const std::optional<DateTime> start = ReadMaintenanceTime(GameDefine::maintenanceStartTime);
    const std::optional<DateTime> end = ReadMaintenanceTime(GameDefine::maintenanceEndTime);
    if (!start || !end)
        return message;
    std::string& format = GameDefine::maintenanceTimeFormat;
    if (format.empty())
        format = "g";
    try {
        const std::string startText = Ombrine::Global::DateTime::ToString(*start, format);
        const std::string endText = Ombrine::Global::DateTime::ToString(*end, format);
        return Ombrine::Global::Format(message, {startText, endText});
    } catch (const std::exception&) {
        return message;
    }
}

void UIPopup_ServerClose::Open(const std::string& message)
{
    m_lblErrorMsg->text =
        message.empty() ? FormatTag("BuildSystem.Maintenance.Text1.Name") : WithMaintenanceTimes(message);
    Ombrine::ExternalViews::VQSPromotionView(GameDefine::firstPromotionViewLoc);
    SetActive(true);
}

void UIPopup_ServerClose::OnClickClose()
{
    SceneManager::RestartGame();
}
