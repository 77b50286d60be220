#pragma once
#include <string>

// A service that knows the player by name and keeps achievements and scores.
class ISocialPlatform {
public:
    virtual ~ISocialPlatform() = default;
    virtual std::string LocalUserName() const = 0;
};

struct Social {
    // The service in use. There is none unless one activates itself.
    static inline ISocialPlatform* Active = nullptr;

    static std::string LocalUserName() { return Active ? Active->LocalUserName() : ""; }
};
