#include "core/text/ToolsTexts.h"

#include "core/ids/settings.h"
#include "core/text/Format.h"
#include "core/text/Global.h"
#include "core/text/StringDefine.h"
#include "core/text/StringExts.h"

#include <algorithm>

#include <fmt/format.h>

namespace Ombrine {
static constexpr int32_t Kilobyte = 1024;
static constexpr int32_t Megabyte = Kilobyte * 1024;

std::array<int32_t, 4> Tools::GetAppVersionParts(std::string_view appVersion)
{
    std::array<int32_t, 4> parts{0, 0, 0, 1};
    for (int32_t& part : parts) {
        const size_t digits = std::min({appVersion.find_first_not_of("0123456789"), appVersion.size(), size_t{2}});
        if (digits == 0)
            break;
        Global::TryParseInt(appVersion.substr(0, digits), part);
        appVersion.remove_prefix(digits);
        if (!appVersion.starts_with('.'))
            break;
        appVersion.remove_prefix(1);
    }
    return parts;
}

std::string Tools::GetAppVersion(std::string_view appVersion, int32_t count)
{
    const auto [major, minor, build, seq] = GetAppVersionParts(appVersion);
    if (count < 4)
        return fmt::format("{}.{}.{}", major, minor, build);
    return fmt::format("{}.{}.{}_{:02}", major, minor, build, seq);
}

// Removes the first part from a version and answers its number.
static int32_t TakeVersionPart(std::string_view& version)
{
    int32_t part = 0;
    const size_t dot = version.find('.');
    Global::TryParseInt(version.substr(0, dot), part);
    version = dot == version.npos ? std::string_view() : version.substr(dot + 1);
    return part;
}

int32_t Tools::CompareVersion(std::string_view ver1, std::string_view ver2)
{
    for (int32_t i = 0; i < 3; ++i) {
        const int32_t part1 = TakeVersionPart(ver1);
        const int32_t part2 = TakeVersionPart(ver2);
        if (part1 != part2)
            return part1 < part2 ? -1 : 1;
    }
    return 0;
}

static std::string SizeInUnit(float bytes, float unit)
{
    return core::FormatForPlayer("{0:N1}", bytes / unit);
}

std::string Tools::GetProperFileSizeUnitString(int64_t size, bool includeUnit)
{
    if (size < Kilobyte)
        return std::to_string(size);
    const auto bytes = static_cast<float>(size);
    if (size < Megabyte)
        return SizeInUnit(bytes, Kilobyte) + (includeUnit ? "KB" : "");
    return SizeInUnit(bytes, Megabyte) + (includeUnit ? "MB" : "");
}

std::string Tools::GetProperBytesPerSpeedUnitString(float speed)
{
    return speed < Megabyte ? SizeInUnit(speed, Kilobyte) + "KB/s" : SizeInUnit(speed, Megabyte) + "MB/s";
}

SettingType Tools::GetSoundSettingTypeByFullPath(std::string_view fullPath)
{
    const auto has = [&](std::string_view part) { return StringExts::ContainsIgnoreCase(fullPath, part); };
    if (has(StringDefine::BuiltinSoundPath))
        return has("bgm") ? SettingType::BGM : SettingType::SE;
    if (has(StringDefine::BGMSoundPath) || has("bgm_"))
        return SettingType::BGM;
    if (has(StringDefine::VoiceSoundPath) || has(StringDefine::DialogueSoundPath))
        return SettingType::VOICE;
    return has(StringDefine::SoundPath) ? SettingType::SE : SettingType::NONE;
}

// --- Nothing calls these yet ---

std::string Tools::ConvertFilesizeText(int64_t size)
{
    return std::to_string(size / Megabyte);
}

std::string Tools::GetUrlOfPath(std::string_view path)
{
    if (path.empty() || path.starts_with("file://"))
        return std::string(path);
    return "file://" + std::string(path);
}
} // namespace Ombrine
