#include "sdk/notifications/LocalNotification.h"

#include "sdk/bridge/Kit.h"

namespace VelquorS {
using Payload = LocalNotification::NotificationPayload;

static constexpr Kit LocalKit{.name = "LocalNotification",
                              .word = "localpushnotification",
                              .javaClass = "com.velquor.engine.VQGPushNotificationEngine"};

static constexpr std::pair<const char*, MaybeText Payload::*> PayloadTexts[] = {
    {"Title", &Payload::Title},           {"Message", &Payload::Message},           {"FileUrl", &Payload::FileUrl},
    {"ExecuteUrl", &Payload::ExecuteUrl}, {"LargeIconUrl", &Payload::LargeIconUrl}, {"BigTitle", &Payload::BigTitle},
    {"BigContent", &Payload::BigContent},
};

static Json AllProperties(const Payload& payload)
{
    // The extras stand between the message and the other texts.
    Json dic = {{"Type", payload.Type}, {"Title", nullptr}, {"Message", nullptr}, {"Extras", payload.Extras}};
    for (const auto& [key, member] : PayloadTexts)
        dic[key] = Utils::OrNull(payload.*member);
    return dic;
}

Json LocalNotification::NotificationPayload::toDictionary() const
{
    const Json all = AllProperties(*this);
    Json dic;
    for (const auto& entry : all.items())
        if (!entry.value().is_null())
            dic[entry.key()] = entry.value();
    return dic;
}

std::string LocalNotification::NotificationPayload::ToString() const
{
    std::string extras;
    for (const auto& entry : Extras.items())
        extras += (extras.empty() ? "" : ", ") + entry.key() + ":" + Utils::TextOf(entry.value());
    return fmt::format("[NotificationPayload] type({}), title({}), message({}), extras({{{}}}), fileUrl({}), "
                       "executeUrl({}), largeIconUrl({}), bigTitle({}), bigContent({})",
                       NameOf(Type), Title.value_or(""), Message.value_or(""), extras, FileUrl.value_or(""),
                       ExecuteUrl.value_or(""), LargeIconUrl.value_or(""), BigTitle.value_or(""),
                       BigContent.value_or(""));
}

int32_t LocalNotification::SetLocalNotification(int32_t seconds, int32_t groupID, const std::optional<Payload>& payload)
{
    LocalKit.Trace(fmt::format("SetLocalNotification seconds:{}, groupID: {}, payload: {}", seconds, groupID,
                               payload ? payload->ToString() : ""));
    Json argument;
    if (payload) {
        argument = AllProperties(*payload);
        argument["toDictionary"] = payload->toDictionary();
    }
    return LocalKit.Get<int32_t>("setLocalNotification", {seconds, groupID, JsonArgument(argument)}, -1);
}

bool LocalNotification::CancelLocalNotification(int32_t notificationID)
{
    return java::As<bool>(
        LocalKit.Run("CancelLocalNotification", {notificationID}, fmt::format(" notificationID:{}", notificationID)));
}

bool LocalNotification::CancelAllLocalNotifications()
{
    return java::As<bool>(LocalKit.Run("CancelAllLocalNotifications"));
}

// --- Nothing calls these yet ---

Payload LocalNotification::NotificationPayload::FromJson(const Json& dic)
{
    Payload payload;
    if (dic.contains("Type"))
        payload.Type = NotificationPayloadType(DicExtension::GetInt(dic, "Type"));
    if (dic.contains("Extras") && dic["Extras"].is_object())
        payload.Extras = dic["Extras"];
    for (const auto& [key, member] : PayloadTexts)
        if (dic.contains(key))
            payload.*member = DicExtension::GetString(dic, key);
    return payload;
}

void LocalNotification::SetEnabledForegroundLocalNotification(bool enable)
{
    LocalKit.Run("SetEnabledForegroundLocalNotification", {enable}, fmt::format(" enable:{}", Utils::BoolText(enable)));
}

bool LocalNotification::EnabledForegroundLocalNotification()
{
    return java::As<bool>(LocalKit.Run("EnabledForegroundLocalNotification"));
}
} // namespace VelquorS
