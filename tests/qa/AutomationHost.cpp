/*
 * Plays the Java side of the automation agent. The constructor registers the Java methods that the
 * agent calls; through "initialize" the agent hands over its listener, and Send calls "onMessage"
 * on that listener. Answers return through "sendMessage" and "sendAsyncMessage", which store them
 * in the shared State, where Reply and Heard find them.
 */
#include "tests/qa/AutomationHost.h"

#include "engine/services/JavaHost.h"

#include <thread>

static constexpr const char* HostClass = "com.velquor.oru.Oru";
static constexpr const char* ParameterClass = "com.velquor.oru.OruParam";

// The main thread waits while the sending thread runs, so nothing here needs a lock.
struct AutomationHost::State {
    bool accepts = true;
    int32_t initializations = 0;
    std::shared_ptr<java::Object> listener;
    // The latest message, kept because the agent fetches its component list through the two
    // getters below. The next Send replaces it.
    OruMessage sending;
    int32_t lastId = 0;
    std::map<int32_t, std::string> replies;
    std::vector<std::string> heard;
};

AutomationHost::AutomationHost() : m_state(std::make_shared<State>())
{
    using java::Arguments;
    using java::As;

    JavaHost::Method(HostClass, "initialize", "oo", [state = m_state](java::Object*, const Arguments& arguments) {
        // Counts refused attempts as well.
        ++state->initializations;
        // Turning the agent away also drops an earlier listener, so later messages go nowhere.
        state->listener = state->accepts ? As<std::shared_ptr<java::Object>>(arguments[1]) : nullptr;
        return java::Value(state->accepts);
    });
    JavaHost::Method(HostClass, "sendMessage", "is", [state = m_state](java::Object*, const Arguments& arguments) {
        state->heard.push_back(As<std::string>(arguments[1]));
        // A second answer to the same id would replace the first here, while the list of what was
        // heard keeps both.
        state->replies[As<int32_t>(arguments[0])] = state->heard.back();
        return java::Value();
    });
    JavaHost::Method(HostClass, "sendAsyncMessage", "s", [state = m_state](java::Object*, const Arguments& arguments) {
        state->heard.push_back(As<std::string>(arguments[0]));
        return java::Value();
    });
    JavaHost::Method("com.velquor.oru.OruHelper", "getDevicePhysicalScreenSize", "o",
                     [](java::Object*, const Arguments&) { return java::Value(); });

    // The fields that Send fills in on each new parameter object.
    for (const char* field : {"messageId", "strArg", "position", "key"})
        JavaHost::Field(ParameterClass, field, {});
    JavaHost::Method(ParameterClass, "getComponentInfoListSize", "",
                     [state = m_state](java::Object*, const Arguments&) {
                         return java::Value(static_cast<int32_t>(state->sending.componentInfoList.value().size()));
                     });
    JavaHost::Method(ParameterClass, "getComponentInfo", "i",
                     [state = m_state](java::Object*, const Arguments& arguments) {
                         return java::Value(state->sending.componentInfoList.value().at(As<int32_t>(arguments[0])));
                     });
}

int32_t AutomationHost::Send(OruMessage message)
{
    // Ids start at 1 and are used up even when nobody listens. Reply then finds nothing for them.
    const int32_t id = ++m_state->lastId;
    if (!m_state->listener)
        return id;
    m_state->sending = message;
    const std::shared_ptr<java::Object> param = java::New(ParameterClass);
    param->Write("messageId", id);
    param->Write("strArg", message.stringParam);
    param->Write("position", std::vector<float>(message.position.begin(), message.position.end()));
    param->Write("key", message.key);
    // The join makes the references captured here outlive their use, and it means that "onMessage"
    // has returned before Send does. The agent's answer still needs a frame on the main thread.
    std::thread([&] { m_state->listener->Call("onMessage", {message.messageType, message.message, param}); }).join();
    return id;
}

std::optional<std::string> AutomationHost::Reply(int32_t messageId) const
{
    const auto reply = m_state->replies.find(messageId);
    return reply == m_state->replies.end() ? std::nullopt : std::optional(reply->second);
}

std::vector<std::string> AutomationHost::Heard() const
{
    return m_state->heard;
}

int32_t AutomationHost::Initializations() const
{
    return m_state->initializations;
}

void AutomationHost::SetAccepting(bool accepts)
{
    m_state->accepts = accepts;
}
