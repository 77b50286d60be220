#pragma once
#include "core/ids.h"

#include <array>
#include <string>
#include <string_view>

// Versions, sizes and paths as text.
namespace Ombrine::Tools {
// Major, minor, build and sequence, read for as long as the text goes on with a dot and one or two digits.
// A missing sequence is 1; any other missing part is 0.
std::array<int32_t, 4> GetAppVersionParts(std::string_view appVersion);

// Gives "1.2.3" when `count` is below 4, else "1.2.3_04".
std::string GetAppVersion(std::string_view appVersion, int32_t count);

// Answers -1, 0 or 1 by the first three parts. A part that is missing or no number counts as 0.
int32_t CompareVersion(std::string_view ver1, std::string_view ver2);

// Gives "1.5KB" or "2.0MB". Below 1 KB it gives the number of bytes, which never has a unit.
std::string GetProperFileSizeUnitString(int64_t size, bool includeUnit);

// Gives "1.5KB/s" or "2.0MB/s" for a speed in bytes per second.
std::string GetProperBytesPerSpeedUnitString(float speed);

// The whole megabytes in a number of bytes, without a unit. Nothing calls this yet.
std::string ConvertFilesizeText(int64_t size);

// Puts "file://" before a path that lacks it. An empty path stays empty. Nothing calls this yet.
std::string GetUrlOfPath(std::string_view path);

// The volume setting that the sound with this asset path follows.
SettingType GetSoundSettingTypeByFullPath(std::string_view fullPath);
} // namespace Ombrine::Tools
