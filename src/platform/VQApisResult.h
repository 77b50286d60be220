#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include <nlohmann/json_fwd.hpp>

// The outcome of a call to the publisher's API gateway.
struct VQApisResult {
    static constexpr const char* KEY_CODE = "errorCode";
    static constexpr const char* KEY_MESSAGE = "errorMessage";
    static constexpr const char* KEY_CAUSE = "errorCause";

    // An answer that is empty or can't be read gives a result that says so.
    static VQApisResult FromJson(std::string_view answer);

    static bool ContainsKey(const nlohmann::ordered_json& value, const char* key);

    // Nothing calls this yet.
    std::string toJSONString() const;

    int32_t errorCode = 0;
    std::string errorMessage;
    std::string errorCause;
};

using VQApisCallback = std::function<void(const VQApisResult&)>;
