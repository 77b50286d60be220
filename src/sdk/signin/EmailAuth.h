#pragma once
#include "sdk/bridge/Json.h"

#include <set>

namespace VelquorS {
// How an action on the e-mail account ended.
struct EmailAuthResponse {
    int32_t ResultCode = -1;
    std::string ResultMessage = "unknown";
    Json ResultData = Json::object();

    // Nothing calls this yet.
    std::string ToString() const;
};

// One of the actions of EmailAuth.
struct EmailAuthRequest {
    using ResponseDelegate = std::function<void(const EmailAuthResponse&)>;

    int32_t Action = 0;
    Json Param = Json::object();
    ResponseDelegate Callback;

    // Nothing calls this yet.
    std::string ToString() const;
};

// The credentials of the e-mail channel.
// Only functions of EmailAuth that nothing calls yet use this.
struct EmailAuthToken {
    std::string AccessToken;
    double ExpiresIn = 0; // seconds since 1970, not a duration
    std::string UserKey;

    bool isValidUserKey() const;
    bool isExpired() const;
    bool isSessionValid() const;
    std::string ToString() const;
};

// Authenticates the player with the publisher's e-mail account.
struct EmailAuth {
    static constexpr const char* VERSION = "4.8.0.1.1";
    static constexpr const char* NONE = "NONE";
    static constexpr const char* DONE = "DONE";
    static constexpr const char* WAIT = "WAIT";
    static constexpr const char* EXPIRED = "EXPIRED";

    static constexpr int32_t CHANNEL_CODE = 20;
    static constexpr int32_t SUCCESS = 0;
    static constexpr int32_t CANCELED = 4;
    static constexpr int32_t GET_USER = 11;
    static constexpr int32_t SIGN_IN = 12;
    static constexpr int32_t SEND_PASSWORD_CHANGE_EMAIL = 13;
    static constexpr int32_t GET_EMAIL_STATUS = 14;
    static constexpr int32_t GET_PROFILE = 15;
    static constexpr int32_t REFRESH_ACCESS_TOKEN = 16;
    static constexpr int32_t SIGN_UP = 17;
    static constexpr int32_t AUTHENTICATE = 21;
    static constexpr int32_t ACCOUNT_SETTING = 22;
    static constexpr int32_t SET_RECOVERY_EMAIL = 23;
    static constexpr int32_t MAIL_TYPE_REGISTRATION = 1;
    static constexpr int32_t MAIL_TYPE_MODIFICATION = 2;

    // Returns the platform's code, -1 on a platform without the kit, and -2 without a request.
    static int32_t Execute(const std::optional<EmailAuthRequest>& request);

    // Both are empty when the platform's reply can't be read.
    // Nothing calls these yet.
    static Json GetValues(const std::set<std::string>& keys);
    static EmailAuthToken GetToken();
};
} // namespace VelquorS
