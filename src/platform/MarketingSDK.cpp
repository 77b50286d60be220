#include "platform/MarketingSDK.h"

#include "engine/services/Java.h"
#include "engine/system/Application.h"
#include "platform/DeviceInfo.h"
#include "platform/JavaCalls.h"
#include "platform/SingularSDK.h"

template <class T>
static Ref<T> AddOnLastingObject(std::string name)
{
    SceneObject* object = SceneObject::Create(std::move(name));
    World::KeepAcrossLoads(object);
    return object->Add<T>();
}

// Is empty for an unknown event.
static std::string_view TokenOfEvent(MarketingSDK::Event event)
{
    const std::string_view token = NameOf(event);
    if (token.empty())
        Log::Warning("There is no marketing event {}", static_cast<int32_t>(event));
    return token;
}

void MarketingSDK::Initialize()
{
    if (_instance)
        return;
    const Ref<SingularSDKWrapper> service = AddOnLastingObject<SingularSDKWrapper>("SingularSDKObject");
    service->SingularAPIKey = SINGULAR_API_KEY;
    service->SingularAPISecret = SINGULAR_API_SECRET;
    SingularSDK::InitializeSingularSDK();
    _instance = AddOnLastingObject<MarketingSDK>("MarketingSDK");
}

void MarketingSDK::OnCreated()
{
    SingularSDK::Event("app_open_event");
    Application::paused.Add(this, [](bool isPaused) {
        if (!isPaused)
            SingularSDK::Event("app_open_event");
    });
}

void MarketingSDK::SendAppEvent(Event event)
{
    const std::string_view token = TokenOfEvent(event);
    if (token.empty())
        return;
    SingularSDK::Event(token);

    // Events are sent in the middle of purchases and results, which a failing statistic must not break off.
    TryJava(fmt::format("The analytics service did not take the event {}", token),
            [&] { DeviceInfo::FirebaseEvent(token, token); });
}

void MarketingSDK::AuthorizedIDFA(bool isGranted)
{
    DeviceInfo::SetAdvertiserTrackingEnable(isGranted);
}

// --- Nothing calls these yet ---

void MarketingSDK::SendAppEventWithParams(Event event, std::vector<std::string> values)
{
    const std::string_view token = TokenOfEvent(event);
    if (!token.empty())
        SingularSDK::Event(token, std::move(values));
}
