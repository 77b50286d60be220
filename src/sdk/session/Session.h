#pragma once
#include <string>

namespace VelquorS {
// The session with the publisher.
class Session {
public:
    // Returns null until the session has been created.
    static Session* Instance();

    std::string GetCountryCode() const;
};
} // namespace VelquorS
