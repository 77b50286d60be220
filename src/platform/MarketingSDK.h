#pragma once
#include "core/ids.h"
#include "core/ids/platform.h"
#include "engine/scene/Component.h"

// Reports the player's milestones to the marketing attribution service, and each time the program comes to the front.
class MarketingSDK : public Component {
public:
    // An event's token is the name of its enumerator.
    using Event = ids::MarketingSDK_Event;

    // The attribution account. Nothing sets it, and the stand-in for the service doesn't use it.
    static inline std::string SINGULAR_API_KEY;
    static inline std::string SINGULAR_API_SECRET;

    // Only the first call has an effect.
    static void Initialize();

    // Sends the event to the attribution service and then to the analytics service. Before Initialize it reaches only
    // the latter. An unknown number is ignored with a warning.
    static void SendAppEvent(Event event);

    static void AuthorizedIDFA(bool isGranted);

    void OnCreated() override;

    // Sends the event to the attribution service alone. Nothing calls this yet.
    static void SendAppEventWithParams(Event event, std::vector<std::string> values);

private:
    static inline Ref<MarketingSDK> _instance;
};
