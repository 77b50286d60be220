#include "platform/SingularSDK.h"

namespace {
struct AttributionState {
    bool isStarted = false;
    std::string userId;
    std::vector<SingularSDK::SentEvent> events;
};

AttributionState s_attribution;
const bool s_resetsAttribution = OnReset([] { s_attribution = {}; }, true);
} // namespace

void SingularSDK::OnCreated()
{
    if (InitializeOnAwake)
        InitializeSingularSDK();
}

void SingularSDK::InitializeSingularSDK()
{
    s_attribution.isStarted = true;
}

void SingularSDK::Event(std::string_view token, std::vector<std::string> values)
{
    constexpr size_t KeptEvents = 100;
    if (!s_attribution.isStarted)
        return;
    if (s_attribution.events.size() == KeptEvents)
        s_attribution.events.erase(s_attribution.events.begin());
    s_attribution.events.push_back({std::string(token), std::move(values), s_attribution.userId});
}

void SingularSDK::SetCustomUserId(std::string_view id)
{
    s_attribution.userId = id;
}

// --- Nothing calls these yet ---

const std::vector<SingularSDK::SentEvent>& SingularSDK::SentEvents()
{
    return s_attribution.events;
}
