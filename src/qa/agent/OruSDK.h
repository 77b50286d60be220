#pragma once
#include "engine/scene/Routine.h"
#include "qa/agent/OruResult.h"

#include <functional>

// The test automation agent: it lets a driver that runs beside the game inspect the screen and run test actions.
// Unless that driver's Java class is installed, the agent does nothing and every function here answers false.
class OruSDK {
public:
    // A test action. The two names are reported to the driver, and tell one receiver from another.
    template <class Signature>
    struct Receiver {
        std::string className;
        std::string methodName;
        std::function<Signature> call;
    };

    using OruMessageReceiver = Receiver<OruResult(std::string parameter)>;
    using OruAsyncMessageReceiver = Receiver<Routine(int64_t key, std::string parameter)>;

    // Answers whether the driver has accepted the agent, now or earlier. A refusal may be tried again.
    static bool Init();

    // Reports the progress of the asynchronous action that was started with this key.
    static void SendAsyncCustomResult(int64_t key, std::string_view executionResult);

    // Nothing calls these yet.

    // A receiver replaces an earlier one of its name, and wins over a declared action.
    static bool RegisterReceiver(std::string name, OruMessageReceiver receiver);
    static bool RegisterReceiver(std::string name, OruAsyncMessageReceiver receiver);

    // Removes the name only if it is bound to the same method.
    static bool UnregisterReceiver(std::string_view name, const OruMessageReceiver& receiver);
    static bool UnregisterReceiver(std::string_view name, const OruAsyncMessageReceiver& receiver);
};
