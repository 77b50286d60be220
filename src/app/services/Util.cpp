#include "app/services/Util.h"

#include "core/scene/EngineExts.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"

#include <algorithm>
#include <cctype>
#include <cmath>

#include <fmt/format.h>

std::string Util::GetUniqueUrl(std::string_view url)
{
    if (url.find("?ts=") != url.npos)
        return std::string(url);
    return fmt::format("{}?ts={}", url, Clock::UtcTicks());
}

// --- Nothing calls these yet ---

bool Util::CheckValidation(std::string_view text, int32_t minLength, int32_t maxLength)
{
    const bool fits = std::ssize(text) >= minLength && std::ssize(text) <= maxLength;
    return fits && std::ranges::all_of(text, [](unsigned char each) { return each < 128 && std::isalnum(each); });
}

float Util::GetDistanceXZ(Vec3 a, Vec3 b)
{
    const float x = a.x - b.x;
    const float z = a.z - b.z;
    return std::sqrt(x * x + z * z);
}

float Util::GetAngleXZ(Vec3 a, Vec3 b)
{
    const float lengths = std::sqrt((a.x * a.x + a.z * a.z) * (b.x * b.x + b.z * b.z));
    if (lengths == 0)
        return 0;
    return ACos((a.x * b.x + a.z * b.z) / lengths) * 57.29578f;
}

void Util::DeactiveSceneObjects(std::span<const Ref<SceneObject>> objects)
{
    EngineExts::SafeSetActive(objects, false);
}

std::string Util::ConvertLocaleCode()
{
    const auto language = static_cast<size_t>(Application::Machine().language);
    return std::string(language < std::size(engine::SystemCultures) ? engine::SystemCultures[language] : "en-US");
}
