#include "qa/agent/OruMainThreadDispatcher.h"

#include "qa/agent/JsonHelper.h"
#include "qa/agent/OruInternal.h"
#include "qa/agent/OruUIHelper.h"

#include <deque>
#include <mutex>

#include <nlohmann/json.hpp>

namespace {
namespace Constants = Oru::Helpers::Constants;
using Oru::Helpers::JsonHelper;
using Oru::Helpers::OruUIHelper;

// The messages on their way from the driver's thread to the main thread.
struct AgentInbox {
    std::mutex mutex;
    std::deque<OruMessage> messages;
    bool isOpen = false;

    // The number of messages. An idle frame reads only this.
    std::atomic<size_t> count = 0;

    std::optional<OruMessage> Take()
    {
        const std::scoped_lock lock(mutex);
        if (messages.empty())
            return std::nullopt;
        std::optional<OruMessage> oldest = std::move(messages.front());
        messages.pop_front();
        count = messages.size();
        return oldest;
    }
};

AgentInbox s_agentInbox;

const bool s_resetsAgentInbox = OnReset(
    [] {
        const std::scoped_lock lock(s_agentInbox.mutex);
        s_agentInbox.messages.clear();
        s_agentInbox.count = 0;
        s_agentInbox.isOpen = false;
    },
    true);

// The driver expects a stack trace behind the line feed. There is none to give.
std::string AgentErrorText(const std::exception& error)
{
    return fmt::format("{}{}\n", Constants::ORU_EXCEPTION_MESSAGE, error.what());
}

std::string AsyncAcknowledgement(int32_t code, std::string_view text)
{
    return JsonHelper::Compact({{"executionResultCode", code}, {"executionResultMessage", text}});
}
} // namespace

void OruMainThreadDispatcher::Init()
{
    const std::scoped_lock lock(s_agentInbox.mutex);
    s_agentInbox.isOpen = true;
}

void OruMainThreadDispatcher::pushMessage(OruMessage message)
{
    const std::scoped_lock lock(s_agentInbox.mutex);
    if (!s_agentInbox.isOpen)
        return;
    s_agentInbox.messages.push_back(std::move(message));
    s_agentInbox.count = s_agentInbox.messages.size();
}

// No lock is held while a message is answered, so the driver may send the next one from inside the reply. Such a
// message waits for the next frame.
void OruMainThreadDispatcher::OnFrame()
{
    for (size_t waiting = s_agentInbox.count; waiting > 0; --waiting)
        if (const std::optional<OruMessage> message = s_agentInbox.Take())
            processMessage(*message);
}

void OruMainThreadDispatcher::processMessage(const OruMessage& message)
{
    std::string reply;
    try {
        reply = Answer(message);
    } catch (const std::exception& error) {
        reply = AgentErrorText(error);
    }
    if (!reply.empty())
        OruInternal::GetInstance().SendMessage(message.messageId, std::move(reply));
}

std::string OruMainThreadDispatcher::Answer(const OruMessage& message)
{
    switch (message.messageType) {
    case Constants::ORU_SDK_MESSAGE: return ProcessOruSDKMessage(message);
    case Constants::ORU_CUSTOM_SYNC_MESSAGE: return ProcessOruCustomMessage(message);
    case Constants::ORU_DYNAMIC_SDK_MESSAGE: return ProcessOruDynamicSDKMessage(message);
    case Constants::ORU_CUSTOM_ASYNC_MESSAGE: return ProcessOruCustomAsyncMessage(message);
    case Constants::ORU_CUSTOM_ASYNC_HEALTH_CHECK_MESSAGE: return IsAsyncActionRunning(message.key) ? "True" : "False";
    default: return {};
    }
}

// --- Queries ---

std::string OruMainThreadDispatcher::ProcessOruSDKMessage(const OruMessage& message)
{
    using Query = Json (*)(const OruMessage&);
    static constexpr std::pair<std::string_view, Query> queries[] = {
        {"GetUIHierachy", [](const OruMessage&) { return WriteJson(OruUIHelper::GetUIHierachy()); }},
        {"GetUIHierachyAllComponents",
         [](const OruMessage&) { return WriteJson(OruUIHelper::GetUIHierachyAllComponents()); }},
        {"GetSceneList", [](const OruMessage&) { return Json(OruUIHelper::GetSceneList()); }},
        {"GetSceneObjectListByText",
         [](const OruMessage& m) {
             return WriteJson(OruUIHelper::GetSceneObjectListByText(m.stringParam, m.position));
         }},
        {"GetSceneObjectListBySprite",
         [](const OruMessage& m) {
             return WriteJson(OruUIHelper::GetSceneObjectListBySprite(m.stringParam, m.position));
         }},
        {"GetSceneObjectListByTexture",
         [](const OruMessage& m) {
             return WriteJson(OruUIHelper::GetSceneObjectListByTexture(m.stringParam, m.position));
         }},
        {"GetSceneObjectListByName",
         [](const OruMessage& m) {
             return WriteJson(OruUIHelper::GetSceneObjectListByName(m.stringParam, m.position));
         }},
        {"GetSceneObjectListByPosition",
         [](const OruMessage& m) { return WriteJson(OruUIHelper::GetSceneObjectListByPosition(m.position)); }},
        {"GetSceneObjectListByMarker",
         [](const OruMessage& m) { return WriteJson(OruUIHelper::GetSceneObjectListByMarker(m.stringParam)); }},
        {"GetRegisteredReceiver",
         [](const OruMessage&) {
             const OruInternal& agent = OruInternal::GetInstance();
             return Json{{"sync", agent.syncActions.Names()}, {"async", agent.asyncActions.Names()}};
         }},
    };

    if (message.message == "GetScene")
        return OruUIHelper::GetScene();
    for (const auto& [name, query] : queries)
        if (name == message.message)
            return JsonHelper::Compact(query(message));
    return std::string(Constants::ORU_EMPTY_MESSAGE);
}

static std::string DescribeComponentClass(const OruMessage& message)
{
    if (!message.componentInfoList)
        throw std::invalid_argument("the message has no list of components");
    if (message.componentInfoList->empty() || message.componentInfoList->front().empty())
        return std::string(Constants::ORU_PARAMETER_ERROR_MESSAGE);
    const ClassInfo* type = ClassInfo::Find(message.componentInfoList->front().front());
    return type ? JsonHelper::Compact(OruUIHelper::GetComponentInfo(*type)) : "component not found";
}

static std::string CustomObjectsText(const std::vector<OruCustomUIObject>& records)
{
    Json list = Json::array();
    for (const OruCustomUIObject& record : records)
        list.push_back(record.ToJson());
    return JsonHelper::Compact(list);
}

std::string OruMainThreadDispatcher::ProcessOruDynamicSDKMessage(const OruMessage& message)
{
    const std::string& name = message.message;
    const OruUIHelper::ComponentEntries entries = message.componentInfoList.value_or(OruUIHelper::ComponentEntries());
    if (name == "GetAllComponentTypes")
        return JsonHelper::Compact(OruUIHelper::GetAllComponentTypes());
    if (name == "GetComponentInfo")
        return DescribeComponentClass(message);
    if (name == "GetCustomObjectListByMarker")
        return CustomObjectsText(
            OruUIHelper::GetCustomObjectListByMarker(entries, message.stringParam, message.position));
    if (name == "GetCustomObjectListByName")
        return CustomObjectsText(
            OruUIHelper::GetCustomObjectListByName(entries, message.stringParam, message.position));
    if (name == "GetCustomObjectListByPosition")
        return CustomObjectsText(OruUIHelper::GetCustomObjectListByPosition(entries, message.position));
    if (name == "GetCustomObjectListByValue")
        return CustomObjectsText(OruUIHelper::GetCustomObjectListByValue(entries, message.position));
    return std::string(Constants::ORU_EMPTY_MESSAGE);
}

// --- Actions ---

std::string OruMainThreadDispatcher::ProcessOruCustomMessage(const OruMessage& message)
{
    const auto action = OruInternal::GetInstance().syncActions.Find(message.message);
    if (!action)
        return std::string(Constants::ORU_EMPTY_MESSAGE);

    const OruResult outcome = action->call(message.stringParam);
    Json dict = Json::object();
    for (const auto& [key, value] : outcome.dict)
        dict[key] = value;
    const Json result{{"result", outcome.result}, {"message", outcome.message}, {"dict", dict}, {"list", outcome.list}};
    return JsonHelper::Spaced(
        {{"className", action->className}, {"methodName", action->methodName}, {"result", result}});
}

std::string OruMainThreadDispatcher::ProcessOruCustomAsyncMessage(const OruMessage& message)
{
    const auto action = OruInternal::GetInstance().asyncActions.Find(message.message);
    if (!action)
        return AsyncAcknowledgement(1, Constants::ORU_EMPTY_MESSAGE);
    StartRoutine(WrapRoutine(*action, message.key, message.stringParam));
    return AsyncAcknowledgement(0, "AsyncCustomAction enqueued to main thread");
}

Routine OruMainThreadDispatcher::WrapRoutine(OruSDK::OruAsyncMessageReceiver action, int64_t key, std::string parameter)
{
    m_runningActionKeys.insert(key);
    std::string outcome = "routine is finishied succesfully";
    try {
        Routine running = action.call(key, parameter);
        co_await running;
    } catch (const std::exception& error) {
        outcome = AgentErrorText(error);
    }
    m_runningActionKeys.erase(m_runningActionKeys.find(key));
    OruInternal::GetInstance().SendRoutineProcessResult(true, key, outcome);
}
