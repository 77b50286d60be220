#include "platform/VQApisResult.h"

#include "core/text/Global.h"
#include "sdk/bridge/Result.h"
#include "sdk/purchase/IAPResult.h"

#include <nlohmann/json.hpp>

// --- Nothing calls these yet ---

// The gateway writes its code as a number or as a text.
static std::string GatewayText(const nlohmann::ordered_json& value)
{
    return value.is_string() ? value.get<std::string>() : value.dump();
}

VQApisResult VQApisResult::FromJson(std::string_view answer)
{
    if (answer.empty())
        return {VelquorS::Result::JSON_PARSING_FAIL, "json result is null or empty"};
    try {
        const auto json = nlohmann::ordered_json::parse(answer);
        return {Ombrine::Global::ParseInt(GatewayText(json.at(KEY_CODE))), GatewayText(json.at(KEY_MESSAGE)),
                ContainsKey(json, KEY_CAUSE) ? GatewayText(json.at(KEY_CAUSE)) : ""};
    } catch (const std::exception& failure) {
        return {VelquorS::ResultCode::EXCEPTION_OCCURE, std::string("Exception occured : ") + failure.what()};
    }
}

bool VQApisResult::ContainsKey(const nlohmann::ordered_json& value, const char* key)
{
    return value.is_object() && value.contains(key);
}

std::string VQApisResult::toJSONString() const
{
    const nlohmann::ordered_json json{{KEY_CODE, errorCode}, {KEY_MESSAGE, errorMessage}, {KEY_CAUSE, errorCause}};
    return json.dump(-1, ' ', false, nlohmann::ordered_json::error_handler_t::replace);
}
