#pragma once
#include <string>

namespace VelquorS {
// The session with the publisher.
class Session {
public:
    // Returns null until the session has been created.
    static Session* Instance();

    std::string GetCountryCode() const;

    // The country in which the player first signed in.
    std::string GetJoinedCountryCode() const;
};
} // namespace VelquorS
