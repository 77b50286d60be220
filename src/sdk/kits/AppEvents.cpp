#include "sdk/kits/AppEvents.h"

#include "sdk/bridge/Kit.h"

namespace VelquorS {
static constexpr Kit AppEventsKit{.name = "AppEvents", .word = "appEvents"};

static MaybeText ReadLink(const CallbackMessage& message)
{
    const std::string uri = message.GetText("uri");
    if (uri.empty())
        return std::nullopt;
    const size_t schemeEnd = uri.find_first_not_of("abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789+-.");
    if (schemeEnd == std::string::npos || uri[schemeEnd] != ':' || !std::isalpha(static_cast<unsigned char>(uri[0])))
        throw ReadError("a deep link is not absolute");
    return uri;
}

void AppEvents::SetDeepLinkDelegate(DeepLinkDelegate callback)
{
    AppEventsKit.Trace("SetDeepLinkDelegate");
    const auto read = [callback](const CallbackMessage& message) { callback(ReadLink(message)); };
    AppEventsKit.Call("setDeepLinkDelegate",
                      {AppEventsKit.Listen(bool(callback), "[AppEventsCallback] DeepLinkCallback: ", read)});
}

void AppEvents::SetRewardDelegate(RewardDelegate callback)
{
    AppEventsKit.Trace("SetRewardDelegate");
    const auto read = [callback](const CallbackMessage&) { callback(); };
    AppEventsKit.Call("setRewardDelegate",
                      {AppEventsKit.Listen(bool(callback), "[AppEventsCallback] RewardCallback: ", read)});
}
} // namespace VelquorS
