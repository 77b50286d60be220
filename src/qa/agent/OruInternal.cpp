#include "qa/agent/OruInternal.h"

#include "engine/services/Java.h"
#include "qa/agent/JsonHelper.h"
#include "qa/agent/OruMainThreadDispatcher.h"
#include "qa/agent/OruMessageHandler.h"
#include "qa/agent/OruUIHelper.h"

#include <nlohmann/json.hpp>

namespace {
constexpr std::string_view OruClass = "com.velquor.oru.Oru";

const bool s_resetsAgent = OnReset([] { OruInternal::GetInstance() = {}; }, true);

// A member that the driver doesn't offer keeps its default.
void ReadIfOffered(const std::function<void()>& read)
{
    try {
        read();
    } catch (const java::Error&) {
    }
}

void ReadParameters(OruMessage& message, java::Object& param)
{
    ReadIfOffered([&] { message.messageId = java::As<int32_t>(param.Read("messageId")); });
    ReadIfOffered([&] { message.stringParam = java::As<std::string>(param.Read("strArg")); });
    ReadIfOffered([&] {
        const auto position = java::As<std::vector<float>>(param.Read("position"));
        message.position.assign(position.begin(), position.end());
    });
    ReadIfOffered([&] { message.key = java::As<int64_t>(param.Read("key")); });
    ReadIfOffered([&] {
        std::vector<std::vector<std::string>> entries;
        const auto count = java::As<int32_t>(param.Call("getComponentInfoListSize"));
        for (int32_t i = 0; i < count; ++i)
            entries.push_back(java::As<std::vector<std::string>>(param.Call("getComponentInfo", {i})));
        message.componentInfoList = std::move(entries);
    });
}

// The listener that the driver calls, on a thread of its own.
java::Value OruSdkMessageHandler(std::string_view method, java::Arguments arguments)
{
    if (method != "onMessage" || arguments.size() != 3)
        return {};
    OruMessage message{.messageType = java::As<int32_t>(arguments[0]), .message = java::As<std::string>(arguments[1])};
    if (const auto param = java::As<std::shared_ptr<java::Object>>(arguments[2]))
        ReadParameters(message, *param);
    OruMainThreadDispatcher::pushMessage(std::move(message));
    return {};
}

void AskPhysicalScreenSize()
{
    const auto size = java::As<std::shared_ptr<java::Object>>(
        java::CallStatic("com.velquor.oru.OruHelper", "getDevicePhysicalScreenSize", {java::CurrentActivity()}));
    Oru::Helpers::OruUIHelper& helper = Oru::Helpers::OruUIHelper::GetInstance();
    helper.SetDevicePhysicalWidth(size ? java::As<int32_t>(size->Read("x")) : Application::Machine().width);
    helper.SetDevicePhysicalHeight(size ? java::As<int32_t>(size->Read("y")) : Application::Machine().height);
}
} // namespace

OruInternal& OruInternal::GetInstance()
{
    static auto& agent = *new OruInternal;
    return agent;
}

bool OruInternal::IsAvailable()
{
    if (!isAvailable)
        isAvailable = java::HasClass(OruClass);
    return *isAvailable;
}

bool OruInternal::Init()
{
    OruMainThreadDispatcher::Instance()->Init();
    if (!IsAvailable() || isInitialized)
        return isInitialized;

    RegisterDeclaredMethods();
    try {
        const auto listener = java::Proxy("com.velquor.oru.OnMessageListener", OruSdkMessageHandler);
        isInitialized = java::As<bool>(java::CallStatic(OruClass, "initialize", {java::CurrentActivity(), listener}));
    } catch (const java::Error&) {
        return false;
    }
    if (isInitialized)
        ReadIfOffered(AskPhysicalScreenSize);
    return isInitialized;
}

void OruInternal::RegisterDeclaredMethods()
{
    if (std::exchange(m_hasDeclaredActions, true))
        return;
    const std::string handler = "OruMessageHandler";
    syncActions.Declare("SampleMethod", {handler, "CustomHandleMessage", OruMessageHandler::CustomHandleMessage});
    syncActions.Declare("SampleGoldCheat", {handler, "CheatGold", OruMessageHandler::CheatGold});
    asyncActions.Declare("SampleAsyncCustomAction",
                         {handler, "SampleAsyncCustomAction", OruMessageHandler::SampleAsyncCustomAction});
}

void OruInternal::SendMessage(int32_t messageId, std::string result)
{
    if (IsAvailable())
        java::CallStatic(OruClass, "sendMessage", {messageId, std::move(result)});
}

void OruInternal::SendRoutineProcessResult(bool isFinish, int64_t key, std::string_view executionResult)
{
    const Json report{{"isFinish", isFinish}, {"key", key}, {"executionResult", executionResult}};
    if (IsAvailable())
        java::CallStatic(OruClass, "sendAsyncMessage", {Oru::Helpers::JsonHelper::Compact(report)});
}
