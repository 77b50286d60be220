#include "sdk/purchase/IAPResult.h"

#include "sdk/bridge/Json.h"

namespace VelquorS {
// --- Nothing calls these yet ---

IAPResult IAPResult::FromText(std::string_view json)
{
    try {
        const Json dic = Utils::ParseObject(json);
        return {Utils::ToInt(Utils::RequireText(dic, KEY_CODE)), Utils::RequireText(dic, KEY_MSG)};
    } catch (const ReadError&) {
        return Unreadable();
    }
}

std::string IAPResult::toJSONString() const
{
    return Utils::ToJson({{KEY_CODE, response}, {KEY_DETAIL_CODE, detailCode}, {KEY_MSG, message}});
}
} // namespace VelquorS
