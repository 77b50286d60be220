#include "qa/agent/OruSDK.h"

#include "qa/agent/OruInternal.h"

bool OruSDK::Init()
{
    return OruInternal::GetInstance().Init();
}

void OruSDK::SendAsyncCustomResult(int64_t key, std::string_view executionResult)
{
    OruInternal::GetInstance().SendRoutineProcessResult(false, key, executionResult);
}

// --- Nothing calls these yet ---

bool OruSDK::RegisterReceiver(std::string name, OruMessageReceiver receiver)
{
    OruInternal& agent = OruInternal::GetInstance();
    return agent.IsAvailable() && agent.syncActions.RegisterDelegate(std::move(name), std::move(receiver));
}

bool OruSDK::RegisterReceiver(std::string name, OruAsyncMessageReceiver receiver)
{
    OruInternal& agent = OruInternal::GetInstance();
    return agent.IsAvailable() && agent.asyncActions.RegisterDelegate(std::move(name), std::move(receiver));
}

bool OruSDK::UnregisterReceiver(std::string_view name, const OruMessageReceiver& receiver)
{
    return OruInternal::GetInstance().syncActions.UnregisterReceiver(name, receiver);
}

bool OruSDK::UnregisterReceiver(std::string_view name, const OruAsyncMessageReceiver& receiver)
{
    return OruInternal::GetInstance().asyncActions.UnregisterReceiver(name, receiver);
}
