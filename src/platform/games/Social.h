#pragma once
#include <cstdint>
#include <functional>
#include <string>

// A service that knows the player by name and keeps achievements and scores.
class ISocialPlatform {
public:
    using Done = std::function<void(bool succeeded)>;

    virtual ~ISocialPlatform() = default;
    virtual std::string LocalUserName() const = 0;

    // `progress` is in percent. The callbacks may be empty.
    virtual void ReportProgress(const std::string& id, double progress, Done callback) = 0;
    virtual void ReportScore(int64_t score, const std::string& board, Done callback) = 0;
};

struct Social {
    // The service in use. There is none unless one activates itself.
    static inline ISocialPlatform* Active = nullptr;

    static std::string LocalUserName() { return Active ? Active->LocalUserName() : ""; }
};
