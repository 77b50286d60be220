#include "sdk/kits/VqsLog.h"

#include "engine/base/Reset.h"

#include <fmt/chrono.h>

namespace Ombrine {
const int64_t VqsLog::s_timestamp = std::time(nullptr);
static const bool s_resetsRestartCount = OnReset([] { VqsLog::s_seq = 0; }, true);

// --- Nothing calls these yet ---

std::string VqsLog::NowDateTime()
{
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    return fmt::format("{:%Y-%m-%dT%H:%M:%S}", local);
}
} // namespace Ombrine
