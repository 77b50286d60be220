#pragma once
#include "core/ids.h"
#include "core/ids/sdk.h"
#include "sdk/bridge/Result.h"

#include <map>
#include <variant>

#include <nlohmann/json_fwd.hpp>

namespace VelquorS {
// Shows the publisher's terms and tells what the player has agreed to.
struct TermsOfService {
    using UIViewState = ids::VelquorS_TermsOfService_UIViewState;
    using AgreementMap = std::map<std::string, bool>;

    // A closed view gives the agreements, a failed one perhaps a text.
    using ResultData = std::variant<std::monostate, AgreementMap, std::string>;
    using Info = std::map<std::string, std::variant<int32_t, std::string, Result>>;

    using UIViewDelegate = std::function<void(UIViewState)>;
    using UITermsViewDelegate =
        std::function<void(UIViewState, int32_t resultCode, const MaybeText& message, const ResultData&)>;
    using GetBuyLimitLevelDelegate = std::function<void(int32_t buyLimitLevel)>;
    using GetSingleTermsStatusDelegate = std::function<void(int32_t resultCode, const MaybeText& resultMessage,
                                                            const MaybeText& termsCode, int32_t status)>;
    using ReceivedDelegate = std::function<void(int32_t response, const Info&)>;

    struct Action {
        static constexpr int32_t BUY_LIMIT_LEVEL = 1;
        static constexpr int32_t GET_COPPA_STATUS = 2;
        static constexpr int32_t GET_SINGLE_TERMS_STATUS = 3;
    };

    using Response = Action;

    struct ResultCode {
        static constexpr int32_t RESULT_SUCCESS = 0;
        static constexpr int32_t RESULT_ALREADY_AGREED = 1;
        static constexpr int32_t RESULT_OPTIONAL_CANCELED = 2;
        static constexpr int32_t RESULT_TERMS_EMPTY = 3;
        static constexpr int32_t RESULT_CANCELED = -1;
        static constexpr int32_t RESULT_COMMON_ERR_UNKNOWN = 0;
        static constexpr int32_t RESULT_COMMON_ERR_NO_SIGNIN = -1;
        static constexpr int32_t RESULT_COMMON_ERR_NULL_URL = -2;
        static constexpr int32_t RESULT_COMMON_ERR_NO_CREATE_SESSION = -3;
        static constexpr int32_t RESULT_COMMON_ERR_NETWORK_JSON = -4;
        static constexpr int32_t RESULT_COMMON_ERR_ALREADY_SHOWING = -8;
        static constexpr int32_t RESULT_COMMON_ERR_API_ALREADY_CALLED = -9;
        static constexpr int32_t RESULT_COMMON_ERR_ACTIVITY_FINISHING = -10;
        static constexpr int32_t RESULT_COMMON_ERR_NETWORK_FAILED = -13;
        static constexpr int32_t RESULT_COMMON_ERR_SERVER_RESPONSE_ERROR = -14;
        static constexpr int32_t RESULT_COMMON_ERR_NULL_PLAYER_ID = -15;
        static constexpr int32_t RESULT_COMMON_ERR_NULL_GAMECODE = -16;
        static constexpr int32_t RESULT_COMMON_ERR_FAILED_GET_KXB2 = -17;
        static constexpr int32_t RESULT_MULTI_TERMS_ERR_NETWORK_FAILED = -5101113;
        static constexpr int32_t RESULT_MULTI_TERMS_ERR_SERVER_RESPONSE_ERROR = -5101114;
        static constexpr int32_t RESULT_MULTI_AGREE_ERR_NETWORK_FAILED = -5101213;
        static constexpr int32_t RESULT_MULTI_AGREE_ERR_SERVER_RESPONSE_ERROR = -5101214;
        static constexpr int32_t RESULT_SINGLE_TERMS_ERR_CODE_NULL = -5102101;
        static constexpr int32_t RESULT_SINGLE_TERMS_ERR_NETWORK_FAILED = -5102113;
        static constexpr int32_t RESULT_SINGLE_TERMS_ERR_SERVER_RESPONSE_ERROR = -5102114;
        static constexpr int32_t RESULT_SINGLE_AGREE_ERR_NETWORK_FAILED = -5102213;
        static constexpr int32_t RESULT_SINGLE_AGREE_ERR_SERVER_RESPONSE_ERROR = -5102214;
        static constexpr int32_t RESULT_EXECUTE_AGREE_ERR_CODE_NULL = -5105101;

        // Maps the common errors of each feature back to the RESULT_COMMON_ERR codes.
        static int32_t ConvertCommonErrorCode(int32_t resultCode);
    };

    // Hears the answers to Execute.
    struct TermsOfServiceDelegate {
        // Nothing calls this yet.
        static TermsOfServiceDelegate& GetInstance();

        ReceivedDelegate Received;
    };

    static constexpr const char* VERSION = "4.8.1.0.1";

    static void Show(int32_t location, UIViewDelegate callback);
    static void Show(UITermsViewDelegate callback);
    static void Show(const std::string& termsCode, UITermsViewDelegate callback);

    static void SetInitialPushAllow(std::optional<bool> noticeAllow, std::optional<bool> gameAllow,
                                    std::optional<bool> nightNoticeAllow);

    // Nothing calls these yet.

    static void GetBuyLimitLevel(GetBuyLimitLevelDelegate callback);
    static int32_t GetCoppaStatus();
    static void GetSingleTermsStatus(const std::string& termsCode, GetSingleTermsStatusDelegate callback);
    static int32_t Execute(int32_t action, const nlohmann::ordered_json& dictionary);
    static void RemoveTermsOfServiceDelegate();

    // The locations of the views.
    static int32_t TERMS_OF_SERVICE();
    static int32_t LOCATION_INFO();
    static int32_t COPPA();
    static int32_t BUY_LIMIT();
};
} // namespace VelquorS
