#include "unused/sdk/Auth.h"

#include "sdk/bridge/Kit.h"

namespace VelquorS {
static constexpr Kit AuthKit{.name = "Auth", .word = "auth"};

static void RunWithCredential(std::string operation, const Credential& credential, int32_t handler)
{
    AuthKit.Run(std::move(operation), {credential.ChannelCode, credential.ChannelKey, credential.UserID,
                                       JsonArgument(credential.AuthParams), handler});
}

Player Player::FromJson(const Json& dic)
{
    const auto text = [&](const char* key) { return Utils::FindText(dic, key).value_or(""); };
    Player player;
    player.PlayerID = text("PlayerID");
    player.GameToken = text("GameToken");
    player.Region = text("Region");
    player.JoinedCountryCode = text("JoinedCountryCode");
    if (const Json* channels = Utils::Find(dic, "ConnectedChannelsByAuthServer"); channels && channels->is_object())
        for (const auto& channel : channels->items())
            player.ConnectedChannelsByAuthServer[channel.key()] = Utils::TextOf(channel.value());
    return player;
}

std::string Player::ToString() const
{
    std::string channels;
    for (const auto& [channel, id] : ConnectedChannelsByAuthServer)
        channels += channel + ":" + id + ", ";
    return fmt::format("[Player] PlayerID({}), Region({}), JoinedCountryCode({}), ConnectedChannelsByAuthServer({})",
                       PlayerID, Region, JoinedCountryCode, channels);
}

void Auth::FetchLinkedStateWithCredential(const Credential& credential, FetchLinkedStateDelegate callback)
{
    const auto read = [callback](const CallbackMessage& message) {
        callback(message.GetResult(), LinkedState(message.GetInt("linkedState")), message.GetObject<Player>("player"));
    };
    RunWithCredential("FetchLinkedStateWithCredential", credential,
                      AuthKit.Listen(bool(callback), "[AuthCallback] FetchLinkedStateDelegate: ", read));
}

void Auth::LinkWithCredential(const Credential& credential, LinkDelegate callback)
{
    RunWithCredential("LinkWithCredential", credential, AuthKit.Listen("[AuthCallback] LinkDelegate: ", callback));
}

void Auth::LoadWithCredential(const Credential& credential, LoadDelegate callback)
{
    RunWithCredential("LoadWithCredential", credential, AuthKit.Listen("[AuthCallback] LoadDelegate: ", callback));
}

Player Auth::GetCurrentPlayer()
{
    try {
        const std::string text = java::As<std::string>(AuthKit.Run("GetCurrentPlayer"));
        const Player player = Player::FromJson(Utils::ParseObject(text));
        Log::Debug(player.ToString());
        return player;
    } catch (const ReadError&) {
        return {};
    }
}
} // namespace VelquorS
