#include "sdk/bridge/CallbackMessage.h"

#include "sdk/bridge/Log.h"

#include <algorithm>

namespace VelquorS::Internal {
static void MaskCredentials(Json& value)
{
    static constexpr std::string_view credentials[] = {
        "GameToken",   "gameToken",   "accessToken",          "userKey",
        "otp",         "secretKey",   "aesInitialVector",     "purchaseData",
        "signature",   "receiptData", "originalJsonOnMarket", "elements",
        "vqDeviceKey",
    };
    if (!value.is_structured())
        return;
    for (auto member = value.begin(); member != value.end(); ++member) {
        if (value.is_object() && std::ranges::count(credentials, member.key()))
            *member = "***";
        else
            MaskCredentials(*member);
    }
}

std::string CallbackMessage::ToLogText() const
{
    Json masked = messageDic;
    MaskCredentials(masked);
    return Utils::ToJson(masked);
}

const Json* CallbackMessage::GetOfKind(const std::string& key, Json::value_t kind) const
{
    const Json* value = Utils::Find(messageDic, key);
    if (!value)
        Log::Warning("[CallbackMessage] Key not found : " + key);
    else if (value->type() != kind)
        throw ReadError("the SDK's " + key + " is of the wrong kind");
    return value;
}
} // namespace VelquorS::Internal
