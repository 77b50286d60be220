#pragma once
#include <cstdint>
#include <string>

namespace VelquorS {
// The values of IAPResult::response.
struct ResultCode {
    static constexpr int32_t OK = 0;
    static constexpr int32_t INITIALIZE_FAIL = 1;
    static constexpr int32_t PARAMETER_INVALIDATE = 2;

    // The store itself refused. Its own code is the result's detail code.
    static constexpr int32_t MARKET_ERROR = 3;

    static constexpr int32_t NO_SUPPORTED_API = 4;
    static constexpr int32_t EXCEPTION_OCCURE = 6;
    static constexpr int32_t NO_SUPPORTED_GOOGLEPLAY = 8;
    static constexpr int32_t ITEM_INVALIDATE = 8;
    static constexpr int32_t PURCHASE_INCOMPLETE = 9;
    static constexpr int32_t USER_CANCELED = 5;
    static constexpr int32_t USER_CANCELED_GOOGLEPLAY = -1005;
    static constexpr int32_t RESPONSE_PENDING = 33;
    static constexpr int32_t RESTRICTED_IN_DEVICE_SETTINGS = -8610112;
};

// The outcome of a call of the purchase kit.
struct IAPResult {
    static constexpr const char* KEY_CODE = "code";
    static constexpr const char* KEY_DETAIL_CODE = "detailCode";
    static constexpr const char* KEY_MSG = "msg";

    IAPResult(int32_t response, std::string message) : IAPResult(response, -1, std::move(message)) {}

    IAPResult(int32_t response, int32_t detailCode, std::string message)
        : response(response), detailCode(detailCode), message(std::move(message))
    {}

    // Stands for an answer that could not be read.
    static IAPResult Unreadable() { return {ResultCode::EXCEPTION_OCCURE, "Exception occured"}; }

    bool isSuccess() const { return response == ResultCode::OK; }

    // Nothing calls these yet.

    std::string toJSONString() const;

    // Reads the code and the message, but not the detail code.
    static IAPResult FromText(std::string_view json);

    int32_t response;
    int32_t detailCode; // -1: none
    std::string message;
};
} // namespace VelquorS
