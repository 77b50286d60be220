/*
 * Passes notification requests to the platform through one shared PushKit and brings the answers
 * back to the caller's callback. Where an answer comes later, Listen registers a handler first,
 * and the number it gives goes along as the last argument of the call. Answers with more than a
 * plain result go through a small reader that picks the fields out of the message.
 * SetLocalNotification and CancelLocalNotification take no callback and convert what Run returns.
 */
#include "unused/sdk/Push.h"

#include "sdk/bridge/Kit.h"

namespace VelquorS {
static constexpr Kit PushKit{.name = "Push", .word = "push"};

static WorldAllowPushNotification ReadPermissions(const Json& dic, std::string worldId)
{
    // Permissions travel as numbers, so each one is cast to the enum as it stands, without a check
    // that the number names a known value.
    const auto read = [&](const char* key) { return AllowPushNotification(DicExtension::GetInt(dic, key)); };
    // The struct is filled by position. The three permissions share one type, so reordering the
    // fields of WorldAllowPushNotification would swap them here without a compile error.
    return {std::move(worldId), read("notice"), read("game"), read("nightNotice")};
}

std::string WorldAllowPushNotification::ToString() const
{
    return fmt::format("[WorldAllowPushNotification] worldId({}), notice({}), game({}), nightNotice({})", WorldID,
                       NameOf(Notice), NameOf(Game), NameOf(NightNotice));
}

std::string UsePush::ToString() const
{
    return fmt::format("[UsePush] notificationId({}), isUse({})", NotificationID, Utils::BoolText(IsUse));
}

void Push::SendPushNotification(const std::string& message, const std::vector<std::string>& playerIdList,
                                ResultDelegate callback)
{
    // Registering comes before the call, because the platform needs the handler's number among the
    // arguments to say whose answer it brings.
    const int32_t handler = PushKit.Listen("[PushCallback] SendPushNotificationCallback: ", callback);
    PushKit.Run("SendPushNotification", {message, JsonArgument(playerIdList), handler}, " message:" + message);
}

void Push::SendPushNotification(const std::string& message, int32_t notificationId,
                                const std::vector<std::string>& playerIdList, ResultDelegate callback)
{
    // This overload calls a platform method with a longer name of its own, so the trace line is
    // written separately and still shows the name that callers use.
    PushKit.Trace(fmt::format("SendPushNotification message:{} , notificationId : {}", message, notificationId));
    const int32_t handler = PushKit.Listen("[PushCallback] SendPushNotificationCallback: ", callback);
    PushKit.Call("sendPushNotificationWithNotificationId",
                 {message, notificationId, JsonArgument(playerIdList), handler});
}

void Push::SetUseLocalPushNotification(bool use, int32_t notificationId, ResultDelegate callback)
{
    const int32_t handler = PushKit.Listen("[PushCallback] SetUsePushNotificationCallback: ", callback);
    PushKit.Run("SetUseLocalPushNotification", {use, notificationId, handler},
                fmt::format(" use:{} , notificationId : {}", Utils::BoolText(use), notificationId));
}

void Push::GetUseLocalPushNotificationList(GetUsePushNotificationDelegate callback)
{
    // The callback is captured by copy, since the answer can arrive after this function has
    // returned. It gets the flag whatever the result says.
    const auto read = [callback](const CallbackMessage& message) {
        callback(message.GetResult(), message.GetBool("use"));
    };
    // The reader calls the callback without testing it, and an empty std::function throws when
    // called. That is why Listen is told whether there is one.
    PushKit.Run("GetUseLocalPushNotificationList",
                {PushKit.Listen(bool(callback), "[PushCallback] GetUsePushNotificationCallback: ", read)});
}

int32_t Push::SetLocalNotification(int32_t sec, const std::string& message, int32_t notificationId,
                                   const std::string& soundFileName, const Json& extras)
{
    return java::As<int32_t>(
        PushKit.Run("SetLocalNotification", {sec, message, notificationId, soundFileName, JsonArgument(extras)}));
}

bool Push::CancelLocalNotification(int32_t localPushId)
{
    return java::As<bool>(PushKit.Run("CancelLocalNotification", {localPushId}));
}

void Push::DeleteAllNotification()
{
    PushKit.Trace("DeleteAllNotification");
    PushKit.TraceNotSupported();
}

void Push::SetAllowPushNotification(Allow notice, Allow game, Allow nightNotice, ResultDelegate callback)
{
    const int32_t handler = PushKit.Listen("[PushCallback] SetAllowPushNotificationCallback: ", callback);
    PushKit.Run(
        "SetAllowPushNotification", {int32_t(notice), int32_t(game), int32_t(nightNotice), handler},
        fmt::format("  notice : {} game : {} nightNotice : {}", NameOf(notice), NameOf(game), NameOf(nightNotice)));
}

void Push::GetAllowPushNotification(GetAllowPushNotificationDelegate callback)
{
    const auto read = [callback](const CallbackMessage& message) {
        // This answer has the three permissions at its top level, so the whole message is read.
        // The world ID stays empty, as the delegate has no parameter for it.
        const WorldAllowPushNotification allowed = ReadPermissions(message.messageDic, {});
        callback(message.GetResult(), allowed.Notice, allowed.Game, allowed.NightNotice);
    };
    PushKit.Run("GetAllowPushNotification",
                {PushKit.Listen(bool(callback), "[PushCallback] GetAllowPushNotificationCallback: ", read)});
}

void Push::SetWorldsAllowPushNotification(const Worlds& worlds, ResultDelegate callback)
{
    PushKit.Trace("setWorldsAllowPushNotification");
    // Starts as an array and not as a default Json, which would be null, so an empty `worlds` is
    // sent as [].
    Json list = Json::array();
    // The four pairs in braces make the JSON library build one object for each world. The keys
    // differ in case from those that ReadPermissions looks up, so the two can't share a table of
    // names.
    for (const WorldAllowPushNotification& world : worlds)
        list.push_back({{"WorldID", world.WorldID},
                        {"Notice", world.Notice},
                        {"Game", world.Game},
                        {"NightNotice", world.NightNotice}});
    const int32_t handler = PushKit.Listen("[PushCallback] SetWorldsAllowPushNotificationCallback: ", callback);
    PushKit.Call("setWorldsAllowPushNotification", {JsonArgument(list), handler});
}

void Push::GetWorldsAllowPushNotification(GetWorldsAllowPushNotificationDelegate callback)
{
    PushKit.Trace("getWorldsAllowPushNotification");
    const auto read = [callback](const CallbackMessage& message) {
        // Each element of the list names its own world beside its permissions, so the element is
        // passed to ReadPermissions together with the ID taken from it.
        const auto readWorld = [](const Json& dic) {
            return ReadPermissions(dic, DicExtension::GetText(dic, "worldId"));
        };
        callback(message.GetResult(), Utils::ReadList(message.GetList("worldAllowPushNotificationList"), readWorld));
    };
    const int32_t handler =
        PushKit.Listen(bool(callback), "[PushCallback] GetWorldsAllowPushNotificationCallback: ", read);
    PushKit.Call("getWorldsAllowPushNotification", {handler});
}
} // namespace VelquorS
