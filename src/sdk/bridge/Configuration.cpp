#include "sdk/bridge/Configuration.h"

#include "core/text/StringExts.h"
#include "sdk/bridge/Kit.h"

namespace VelquorS {
static constexpr Kit ConfigurationKit{.name = "Configuration", .word = "configuration"};

// Every log line of the SDK passes here, so the receiver exists before the first call that the platform answers.
static const Kit& Settings()
{
    CallbackManager::VelquorSceneObject();
    return ConfigurationKit;
}

std::string Configuration::GetNativePluginVersion()
{
    if (!ConfigurationKit.IsAndroid())
        return "0.0.0";
    return java::As<std::string>(java::ReadStatic(ConfigurationKit.JavaClass(), "VERSION"));
}

void Configuration::LogVersions()
{
    engine::Log::Info("[Core] VQGEngine Version : {}({})", VERSION, GetNativePluginVersion());
}

std::string Configuration::GetGameCode()
{
    return Settings().Get<std::string>("getGameCode");
}

void Configuration::SetZone(const std::string& value)
{
    Settings().Call("setZone", {value});
}

bool Configuration::GetUseLog()
{
    return Settings().Get<bool>("getUseLog", {}, true);
}

void Configuration::SetUseLog(bool value)
{
    Settings().Call("setUseLog", {value});
}

Language Configuration::GetLanguage()
{
    return Language(Settings().Get<int32_t>("getLanguage"));
}

void Configuration::SetLanguage(Language value)
{
    Settings().Call("setLanguage", {int32_t(value)});
}

// --- Nothing calls these yet ---

std::string Configuration::GetSDKVersion()
{
    return Settings().Get<std::string>("getSDKVersion");
}

void Configuration::SetGameCode(const std::string& value)
{
    Settings().Call("setGameCode", {value});
}

std::string Configuration::GetZone()
{
    return Settings().Get<std::string>("getZone");
}

std::string Configuration::GetMarket()
{
    return Settings().Get<std::string>("getMarket");
}

void Configuration::SetMarket(const std::string& value)
{
    Settings().Call("setMarket", {value});
}

bool Configuration::GetUsePush()
{
    return Settings().Get<bool>("getUsePush", {}, true);
}

void Configuration::SetUsePush(bool value)
{
    Settings().Call("setUsePush", {value});
}

int32_t Configuration::GetHttpTimeOutSec()
{
    return Settings().Get<int32_t>("getHttpTimeOutSec");
}

void Configuration::SetHttpTimeOutSec(int32_t value)
{
    Settings().Call("setHttpTimeOutSec", {value});
}

std::string Configuration::GetCustomLanguage()
{
    return Settings().Get<std::string>("getCustomLanguage");
}

void Configuration::SetCustomLanguage(const std::string& value)
{
    Settings().Call("setCustomLanguage", {value});
}

int32_t Configuration::GetOTPLength()
{
    return Settings().Get<int32_t>("getOTPLength");
}

void Configuration::SetOTPLength(int32_t value)
{
    Settings().Call("setOTPLength", {value});
}

int32_t Configuration::GetOTPLifeCycle()
{
    return Settings().Get<int32_t>("getOTPLifeCycle");
}

void Configuration::SetOTPLifeCycle(int32_t value)
{
    Settings().Call("setOTPLifeCycle", {value});
}

int32_t Configuration::GetOTPHistoryPeriod()
{
    return Settings().Get<int32_t>("getOTPHistoryPeriod");
}

void Configuration::SetOTPHistoryPeriod(int32_t value)
{
    Settings().Call("setOTPHistoryPeriod", {value});
}

bool Configuration::GetIsHiddenNoticeTitleBar()
{
    return Settings().Get<bool>("getIsHiddenNoticeTitleBar");
}

void Configuration::SetIsHiddenNoticeTitleBar(bool value)
{
    Settings().Call("setIsHiddenNoticeTitleBar", {value});
}

std::string Configuration::GetLocalizedLevel()
{
    return Settings().Get<std::string>("getLocalizedLevel");
}

void Configuration::SetLocalizedLevel(const std::string& value)
{
    Settings().Call("setLocalizedLevel", {value});
}

std::string Configuration::GetKXB2Url()
{
    return Settings().Get<std::string>("getKXB2Url");
}

void Configuration::SetKXB2Url(const std::string& value)
{
    Settings().Call("setKXB2Url", {value});
}

bool Configuration::GetUseChannelConnectionModified()
{
    return Settings().Get<bool>("getUseChannelConnectionModified");
}

SDKType Configuration::GetSDKType()
{
    const std::string name = Settings().Get<std::string>("getSDKType", {}, "Default");
    for (const SDKType type : {SDKType::Default, SDKType::VChina})
        if (StringExts::EqualsIgnoreCase(name, NameOf(type)))
            return type;
    throw ReadError("the SDK's type is unknown");
}

void Configuration::SetSDKType(SDKType value)
{
    Settings().Call("setSDKType", {std::string(NameOf(value))});
}

bool Configuration::GetUseFacebookLoginViewInApp()
{
    Settings().TraceNotSupported();
    return ConfigurationKit.IsAndroid();
}

void Configuration::SetUseFacebookLoginViewInApp(bool)
{
    Settings().TraceNotSupported();
}

bool Configuration::GetIsInReview()
{
    Settings().TraceNotSupported();
    return false;
}

void Configuration::SetIsInReview(bool)
{
    Settings().TraceNotSupported();
}
} // namespace VelquorS
