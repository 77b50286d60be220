#include "sdk/bridge/Result.h"

#include <fmt/format.h>

namespace VelquorS {
Result::Result(std::string domain, int32_t code, std::string message)
    : Result(std::move(domain), code, code == SUCCESS ? 0 : -1, std::move(message))
{}

Result::Result(std::string domain, int32_t code, int32_t detailCode, std::string message)
    : Domain(std::move(domain)), Code(code), DetailCode(detailCode), Message(std::move(message))
{}

// --- Nothing calls these yet ---

std::string Result::ToString() const
{
    return fmt::format("[Result] Domain({}), Code(0x{:08X}), DetailCode({}), Message({})", Domain,
                       static_cast<uint32_t>(Code), DetailCode, Message);
}
} // namespace VelquorS
