#include "sdk/notifications/PushNotification.h"

#include "engine/scene/World.h"
#include "sdk/bridge/Kit.h"

namespace VelquorS {
static constexpr Kit RemoteKit{.name = "PushNotification",
                               .word = "pushnotification",
                               .version = PushNotification::VERSION,
                               .fallbackVersion = ""};

Json PushNotification::AllowTypes::toDictionary() const
{
    return {{"Notice", Notice}, {"Game", Game}, {"NightNotice", NightNotice}};
}

std::string PushNotification::AllowTypes::ToString() const
{
    return fmt::format("[AllowTypes] notice({}), game({}), nightNotice({})", Utils::EnumText(Notice),
                       Utils::EnumText(Game), Utils::EnumText(NightNotice));
}

void PushNotification::DisableAutoRegister()
{
    RemoteKit.Run("DisableAutoRegister");
}

void PushNotification::RegisterForRemoteNotification(RegisterForRemoteNotificationDelegate callback)
{
    // The login waits for an answer, so the fallback gives one too.
    if (!RemoteKit.IsAndroid() && callback)
        World::Post([callback] { callback(Result::NotSupportedChannel()); });
    const int32_t handler =
        RemoteKit.Listen("[PushNotificationCallback] RegisterForRemoteNotificationDelegate: ", callback);
    RemoteKit.Run("RegisterForRemoteNotification", {handler});
}

bool PushNotification::IsRegistered()
{
    return java::As<bool>(RemoteKit.Run("IsRegistered"));
}

void PushNotification::SetAllowPushNotification(const AllowTypes& allowTypes, SetAllowPushNotificationDelegate callback)
{
    Json argument = allowTypes.toDictionary();
    argument["toDictionary"] = allowTypes.toDictionary();
    const int32_t handler = RemoteKit.Listen("[PushNotificationCallback] SetAllowPushNotificationDelegate: ", callback);
    RemoteKit.Run("SetAllowPushNotification", {JsonArgument(argument), handler},
                  " allowTypes:" + allowTypes.ToString());
}

// --- Nothing calls these yet ---

PushNotification::AllowTypes PushNotification::AllowTypes::FromJson(const Json& dic)
{
    const auto read = [&](const char* key) {
        return AllowType(dic.contains(key) ? DicExtension::GetInt(dic, key) : 0);
    };
    return {read("Notice"), read("Game"), read("NightNotice")};
}

void PushNotification::SetEnabledForegroundNoticeNotification(bool enable)
{
    RemoteKit.Run("SetEnabledForegroundNoticeNotification", {enable},
                  fmt::format(" enable:{}", Utils::BoolText(enable)));
}

bool PushNotification::EnabledForegroundNoticeNotification()
{
    return java::As<bool>(RemoteKit.Run("EnabledForegroundNoticeNotification"));
}

void PushNotification::SetEnabledForegroundGameNotification(bool enable)
{
    RemoteKit.Run("SetEnabledForegroundGameNotification", {enable}, fmt::format(" enable:{}", Utils::BoolText(enable)));
}

bool PushNotification::EnabledForegroundGameNotification()
{
    return java::As<bool>(RemoteKit.Run("EnabledForegroundGameNotification"));
}

void PushNotification::GetAllowPushNotification(GetAllowPushNotificationDelegate callback)
{
    const auto read = [callback](const CallbackMessage& message) {
        const Json* dic = message.GetDictionary("AllowTypes");
        callback(message.GetResult(), dic ? std::optional(AllowTypes::FromJson(*dic)) : std::nullopt);
    };
    const int32_t handler =
        RemoteKit.Listen(bool(callback), "[PushNotificationCallback] GetAllowPushNotificationDelegate: ", read);
    RemoteKit.Run("GetAllowPushNotification", {handler});
}

int32_t PushNotification::GetCurrentNotificationPermissionCode()
{
    return java::As<int32_t>(RemoteKit.Run("GetCurrentNotificationPermissionCode"));
}

void PushNotification::RequestNotificationPermission(NotificationPermissionResultDelegate callback)
{
    const auto read = [callback](const CallbackMessage& message) {
        const MaybeText code = message.GetString("permissionResultCode");
        callback(code ? Utils::ToInt(*code) : PERMISSION_RESULT_NONE);
        CallbackManager::RemoveHandler(message.GetHandlerNum());
    };
    const int32_t handler =
        RemoteKit.Listen(bool(callback), "[PushNotificationCallback] SetNotificationPermissionResultDelegate: ", read);
    RemoteKit.Run("RequestNotificationPermission", {handler});
}

void PushNotification::OpenAppNotificationSettings()
{
    RemoteKit.Run("OpenAppNotificationSettings");
}
} // namespace VelquorS
