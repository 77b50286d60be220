#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>

namespace VelquorS {
// The outcome of an operation of the SDK.
struct Result {
    static constexpr const char* VELQUORS_DOMAIN = "VELQUORS_DOMAIN";
    static constexpr const char* KAKAO_DOMAIN = "KAKAO_DOMAIN";
    static constexpr const char* GOOGLEPLUS_DOMAIN = "GOOGLEPLUS_DOMAIN";
    static constexpr const char* FACEBOOK_DOMAIN = "FACEBOOK_DOMAIN";
    static constexpr const char* NAVER_DOMAIN = "NAVER_DOMAIN";
    static constexpr const char* MSDK_DOMAIN = "MSDK_DOMAIN";
    static constexpr const char* APPLE_GAMECENTER_DOMAIN = "APPLE_GAMECENTER_DOMAIN";

    static constexpr int32_t SUCCESS = 0;
    static constexpr int32_t UNKNOWN = 65537;
    static constexpr int32_t SERVICE = 65538;
    static constexpr int32_t NETWORK_UNAVAILABLE = 65539;
    static constexpr int32_t TIMEOUT = 65540;
    static constexpr int32_t USER_CANCELED = 131073;
    static constexpr int32_t INVALID_TOKEN = 131074;
    static constexpr int32_t NOT_AUTHENTICATED = 196609;
    static constexpr int32_t INVALID_PARAM = 196610;
    static constexpr int32_t NOT_SUPPORTED = 196611;
    static constexpr int32_t PERMISSION = 196612;
    static constexpr int32_t JSON_PARSING_FAIL = 196613;
    static constexpr int32_t IN_PROGRESS = 196614;
    static constexpr int32_t CONNECT_CHANNEL_OPTION_CHANNEL_CONNECTION_MODIFIED = 327681;
    static constexpr int32_t CONNECT_CHANNEL_OPTION_USED_CHANNELID = 327682;
    static constexpr int32_t CONNECT_CHANNEL_OPTION_NEW_CHANNELID = 327683;
    static constexpr int32_t OTP_IS_NOT_VALID = 393217;
    static constexpr int32_t OTP_WAS_EXPIRED = 393218;
    static constexpr int32_t OTP_INPUT_RESTRICT = 393219;
    static constexpr int32_t DISABLE_AUTHENTICATED = 458753;
    static constexpr int32_t EXCEPTION = 1048577;
    static constexpr int32_t CLIENT_ERROR = 1048578;
    static constexpr int32_t SERVER_ERROR = 1048579;
    static constexpr int32_t NETWORK_ERROR = 1048580;
    static constexpr int32_t INTERNAL_ERROR = 8;
    static constexpr int32_t CONNECT_CHANNEL_OPTION_DEVICE_KEY_IS_LOCK = 1008;
    static constexpr int32_t CONNECT_CHANNEL_OPTION_RESIGNED_ACCOUNT = 1009;
    static constexpr int32_t PLAYERID_MOVED = -101104;
    static constexpr int32_t DETAIL_PLAYERID_MOVED = -101104;
    static constexpr int32_t DETAIL_USED_CHANNELID = -102101;
    static constexpr int32_t DETAIL_NEW_CHANNELID = -102102;
    static constexpr int32_t DETAIL_OTP_WAS_EXPIREXD = -105100;
    static constexpr int32_t DETAIL_OTP_INPUT_RESTRICTED = -105101;
    static constexpr int32_t DETAIL_OTP_INVALID = -105102;

    Result() = default;

    // The detail code is -1 for a failure and 0 for a success.
    Result(std::string domain, int32_t code, std::string message);
    Result(std::string domain, int32_t code, int32_t detailCode, std::string message);

    // What a sign-in channel answers on a platform that lacks it.
    static Result NotSupportedChannel() { return {VELQUORS_DOMAIN, NOT_SUPPORTED, "Not supported channel"}; }

    bool IsSuccess() const { return Code == SUCCESS; }

    // Nothing calls this yet.
    std::string ToString() const;

    std::string Domain;
    int32_t Code = SUCCESS;
    int32_t DetailCode = 0;
    std::string Message;
};

// An answer of the platform may lack its result.
using MaybeResult = std::optional<Result>;
using ResultDelegate = std::function<void(const MaybeResult&)>;

// A text that the platform may leave out, or may be given as null.
using MaybeText = std::optional<std::string>;
} // namespace VelquorS
