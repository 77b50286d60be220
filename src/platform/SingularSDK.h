#pragma once
#include "engine/scene/Component.h"

#include <string>
#include <vector>

// Stands in for the component of the attribution service. It keeps the latest events, and nothing leaves the machine.
class SingularSDK : public Component {
public:
    struct SentEvent {
        std::string token;
        std::vector<std::string> values;
        std::string userId;
    };

    static void InitializeSingularSDK();

    // An event before the initialisation is dropped.
    static void Event(std::string_view token, std::vector<std::string> values = {});

    static void SetCustomUserId(std::string_view id);

    void OnCreated() override;

    // The oldest stands first. Nothing calls this yet.
    static const std::vector<SentEvent>& SentEvents();

    // These are no FIELDS, so that the test agent can't read them.
    std::string SingularAPIKey;
    std::string SingularAPISecret;

    bool InitializeOnAwake = true;
};

// Keeps the service from starting before it has been given its key.
class SingularSDKWrapper : public SingularSDK {
public:
    SingularSDKWrapper() { InitializeOnAwake = false; }
};
