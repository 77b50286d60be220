#pragma once
#include "qa/agent/OruMessage.h"

#include <memory>

// The test driver that talks to the client's automation agent. Make it before OruSDK::Init: that is what installs its
// Java classes. They stay until the next test begins.
class AutomationHost {
public:
    AutomationHost();

    // Sends the message from a thread of its own, under a new id, which it answers.
    int32_t Send(OruMessage message);

    // The reply to the message with that id, once a frame has run. Not every message gets one.
    std::optional<std::string> Reply(int32_t messageId) const;

    // Replies and progress reports together, the oldest first.
    std::vector<std::string> Heard() const;

    // How often the agent has introduced itself.
    int32_t Initializations() const;

    // While this is false, the agent is turned away.
    void SetAccepting(bool accepts);

private:
    struct State;

    // The Java methods share it, because they outlive this object.
    std::shared_ptr<State> m_state;
};
