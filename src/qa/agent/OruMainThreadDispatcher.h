#pragma once
#include "qa/agent/AgentSingleton.h"
#include "qa/agent/OruMessage.h"
#include "qa/agent/OruSDK.h"

#include <set>

// Answers the driver's messages on the main thread, once a frame and in the order of their arrival.
class OruMainThreadDispatcher : public Oru::Helpers::Singleton<OruMainThreadDispatcher> {
public:
    // Messages that arrive before this call are dropped.
    void Init();

    // May be called from any thread.
    static void pushMessage(OruMessage message);

    // A failure of the query or action is answered with its text. An empty answer is not sent.
    void processMessage(const OruMessage& message);

    bool IsAsyncActionRunning(int64_t key) const { return m_runningActionKeys.contains(key); }

    void OnFrame() override;

private:
    std::string Answer(const OruMessage& message);
    static std::string ProcessOruSDKMessage(const OruMessage& message);
    static std::string ProcessOruDynamicSDKMessage(const OruMessage& message);
    static std::string ProcessOruCustomMessage(const OruMessage& message);
    std::string ProcessOruCustomAsyncMessage(const OruMessage& message);
    Routine WrapRoutine(OruSDK::OruAsyncMessageReceiver action, int64_t key, std::string parameter);

    // A key that was started twice stands here twice.
    std::multiset<int64_t> m_runningActionKeys;
};
