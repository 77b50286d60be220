/*
 * Sends the TCP channel's requests to the platform and spreads its messages to two static
 * delegates. TcpKit has StartTcpKit as its start function, which passes one listener for the
 * connection's state and one for the answers to Execute. State messages run through OnTcpState to
 * s_tcpDelegate, and answers through OnTcpExecuteAnswer to s_tcpExecuteDelegate. Callers should
 * assign their callbacks through GetInstance before they connect, because a message that finds no
 * callback is only logged.
 */
#include "unused/sdk/TCPSession.h"

#include "engine/base/Reset.h"
#include "sdk/bridge/Configuration.h"
#include "sdk/bridge/Kit.h"

namespace VelquorS {
// Declared ahead because TcpKit takes its address, while its body needs TcpKit in turn.
static void StartTcpKit();

static constexpr Kit TcpKit{.name = "TCPSession", .word = "tcpsession", .started = StartTcpKit};

static TCPSession::TCPSessionDelegate s_tcpDelegate;
static TCPSession::TCPSessionExecuteDelegate s_tcpExecuteDelegate;
// The delegates are emptied in place, not destroyed, so references from GetInstance stay valid,
// but callbacks have to be assigned again.
static const bool s_resetsTcpDelegates = OnReset(
    [] {
        s_tcpDelegate = {};
        s_tcpExecuteDelegate = {};
    },
    true);

static void OnTcpState(const CallbackMessage& message)
{
    const std::string type = message.GetText("ResponseType");
    Log::Debug("[TCPSessionCallback] ResponseType: " + type);
    // The type is compared as exact text. The session ID is read only for a new connection, and
    // the cause only for a reconnection.
    if (type == "onConnected") {
        Log::Debug("[TCPSessionCallback] onConnected");
        s_tcpDelegate.ResponseConnected(message.GetString("sessionID"));
    } else if (type == "onDisconnected") {
        Log::Debug("[TCPSessionCallback] onDisconnected");
        s_tcpDelegate.ResponseDisconnected();
    } else if (type == "onReconnect") {
        Log::Debug("[TCPSessionCallback] onReconnect");
        s_tcpDelegate.ResponseReconnected(message.GetInt("cause"));
    } else {
        Log::Debug("[TCPSessionCallback] TODO:Impl" + type);
    }
}

// Returns nothing for a kind of value that is not known.
static std::optional<TCPSessionProperty> ReadTcpProperty(const Json& dic)
{
    using namespace DicExtension;
    const MaybeText key = GetString(dic, "Key");
    // This test must come before the switch. A key-only property has ValueType 0, which is also
    // StringType, so it would otherwise turn into a string property with a value.
    if (GetInt(dic, "PropertyType") == TCPSessionProperty::KeyOnly)
        return TCPSessionKeyOnlyProperty(key);
    switch (GetInt(dic, "ValueType")) {
    case TCPSessionProperty::StringType: return TCPSessionStringProperty(key, GetString(dic, "StringValue"));
    case TCPSessionProperty::IntType: return TCPSessionIntProperty(key, GetInt(dic, "IntValue"));
    case TCPSessionProperty::LongType:
        // The number is read as text and converted to 64 bits, because a value such as 5000000000
        // is beyond the int32_t limit of 2147483647. An absent one counts as 0.
        return TCPSessionLongProperty(key, Utils::ToLong(GetString(dic, "LongValue").value_or("0")));
    case TCPSessionProperty::BoolType: return TCPSessionBoolProperty(key, GetBool(dic, "BooleanValue"));
    default: return std::nullopt;
    }
}

static std::vector<TCPSessionProperty> ReadTcpProperties(const Json& list)
{
    std::vector<TCPSessionProperty> properties;
    if (!list.is_array())
        return properties;
    // Elements of an unknown kind are skipped, so the list can be shorter than the "propertyCount"
    // that the same answer reports.
    for (const Json& element : list)
        if (const auto property = ReadTcpProperty(element))
            properties.push_back(*property);
    return properties;
}

static void OnTcpExecuteAnswer(const CallbackMessage& message)
{
    const int32_t type = message.GetInt("responseType");
    const Json* dic = message.GetDictionary("responseDictionary");
    // Without a dictionary the answer is dropped, and the delegate hears nothing, not even the
    // type.
    if (!dic)
        return;

    // Only what the answer contains gets a key, so a receiver should use find and not at. The type
    // held depends on the key: text for "message", int32_t for "cause", a list for "propertyList".
    TCPSession::Info info;
    for (const char* key : {"sessionID", "serviceCode", "message"})
        if (const MaybeText text = Utils::FindText(*dic, key))
            info[key] = *text;
    for (const char* key : {"cause", "propertyCount", "maintenanceType"})
        if (const MaybeText number = Utils::FindText(*dic, key))
            info[key] = Utils::ToInt(*number);
    if (const MaybeResult result = DicExtension::GetResult(*dic))
        info["result"] = *result;
    // A "propertyList" that is present but not an array gives an empty list, while an absent one
    // leaves the key out.
    if (dic->contains("propertyList"))
        info["propertyList"] = ReadTcpProperties(dic->at("propertyList"));
    s_tcpExecuteDelegate.ReceivedExecute(type, info);
}

// Serves both setting and removing. Either way a handler for OnTcpState is registered and its
// number passed, and the operation's name alone makes the difference.
static bool PassTcpStateListener(std::string_view operation)
{
    return TcpKit.Get<bool>(operation, {TcpKit.Listen(true, "[TCPSessionCallback] TCPSessionCallback: ", OnTcpState)},
                            true);
}

static bool PassTcpExecuteListener(std::string_view operation)
{
    const int32_t handler = TcpKit.Listen(true, "[TCPSessionCallback] TCPSessionExecuteCallback: ", OnTcpExecuteAnswer);
    return TcpKit.Get<bool>(operation, {handler}, true);
}

static void StartTcpKit()
{
    // The outcome of both listeners is only logged here. Nothing is thrown or tried again when the
    // platform answers false.
    Configuration::LogVersions();
    engine::Log::Info("[TCPSession] SetTCPSessionListener result : {}",
                      Utils::BoolText(PassTcpStateListener("setTCPSessionListener")));
    engine::Log::Info("[TCPSession] SetTCPSessionExecuteListener result : {}",
                      Utils::BoolText(PassTcpExecuteListener("setTCPSessionExecuteListener")));
}

// The delegate is a copy, because it may replace itself.
template <class Delegate, class... Values>
static void TellTcpDelegate(Delegate callback, std::string_view lineWithout, const Values&... values)
{
    // Calling an empty std::function throws, so a missing callback costs just a log line.
    if (callback)
        callback(values...);
    else
        Log::Debug(lineWithout);
}

TCPSession::TCPSessionDelegate& TCPSession::TCPSessionDelegate::GetInstance()
{
    // Makes sure that the kit has started, and with it the listeners, before the caller gets the
    // delegate. Each field holds one callback, so a new assignment replaces the earlier one.
    TcpKit.Impl();
    return s_tcpDelegate;
}

void TCPSession::TCPSessionDelegate::ResponseConnected(const MaybeText& sessionID) const
{
    TellTcpDelegate(Connected, "Connected is null", sessionID);
}

void TCPSession::TCPSessionDelegate::ResponseDisconnected() const
{
    TellTcpDelegate(Disconnected, "Disconnected is null");
}

void TCPSession::TCPSessionDelegate::ResponseReconnected(int32_t cause) const
{
    TellTcpDelegate(Reconnected, "ChangedState is null", cause);
}

TCPSession::TCPSessionExecuteDelegate& TCPSession::TCPSessionExecuteDelegate::GetInstance()
{
    TcpKit.Impl();
    return s_tcpExecuteDelegate;
}

void TCPSession::TCPSessionExecuteDelegate::ReceivedExecute(int32_t response, const Info& info) const
{
    TellTcpDelegate(Received, "Received is null", response, info);
}

int32_t TCPSession::ConnectWithUserData(const Json& userData)
{
    engine::Log::Info("[TCPSession] ConnectWithUserData");
    // The number returned is the platform's answer to the request. The connection itself is
    // announced through Connected.
    return TcpKit.Get<int32_t>("connectWithUserData", {JsonArgument(userData)});
}

bool TCPSession::Disconnect()
{
    engine::Log::Info("[TCPSession] Disconnect");
    return TcpKit.Get<bool>("disconnect", {}, true);
}

bool TCPSession::IsConnected()
{
    engine::Log::Info("[TCPSession] IsConnected");
    return TcpKit.Get<bool>("isConnected", {}, true);
}

template <class T>
static const T* FindTcpValue(const TCPSession::Info& info, const char* key)
{
    const auto found = info.find(key);
    // Gives null both for an absent key and for a value of another type, so a number stored under
    // WORLD_ID is left out of the request. The pointer leads into `info` and lasts only as long as
    // that entry.
    return found == info.end() ? nullptr : std::get_if<T>(&found->second);
}

static Json FilterTcpRequest(const TCPSession::Info& info)
{
    Json sent = Json::object();
    for (const char* key : {TCPSession::WORLD_ID, TCPSession::CHARACTER_ID})
        if (const auto* text = FindTcpValue<std::string>(info, key))
            sent[key] = *text;
    if (const auto* properties = FindTcpValue<std::vector<TCPSessionProperty>>(info, "propertyList")) {
        // Ordered JSON keeps its members in a vector, so adding another key to `sent` could leave
        // this reference dangling. The texts are therefore added before it, and nothing after.
        Json& list = sent["propertyList"] = Json::array();
        for (const TCPSessionProperty& property : *properties)
            list.push_back(property.toDictionary());
    }
    return sent;
}

int32_t TCPSession::Execute(int32_t action, const std::optional<Info>& info)
{
    engine::Log::Info("[TCPSession] Execute");
    // No info is sent as null, whereas an info with none of the known keys is sent as an empty
    // object.
    return TcpKit.Get<int32_t>("execute", {action, JsonArgument(info ? FilterTcpRequest(*info) : Json())});
}

bool TCPSession::RemoveTCPSessionListener()
{
    // The callbacks in the delegate stay assigned, since only the platform is told.
    return PassTcpStateListener("removeTCPSessionListener");
}

bool TCPSession::RemoveTCPSessionExecuteListener()
{
    return PassTcpExecuteListener("removeTCPSessionExecuteListener");
}
} // namespace VelquorS
