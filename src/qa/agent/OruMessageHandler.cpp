#include "qa/agent/OruMessageHandler.h"

#include "qa/agent/OruSDK.h"

#include <charconv>

OruResult OruMessageHandler::CustomHandleMessage(std::string)
{
    return OruResultBuilder::Builder("HandleMesssageTest Invoked").Build();
}

OruResult OruMessageHandler::CheatGold(std::string)
{
    return OruResultBuilder::Builder("Apply Gold Cheat Succeess").Build();
}

Routine OruMessageHandler::SampleAsyncCustomAction(int64_t key, std::string parameter)
{
    int32_t count = 0;
    const char* end = parameter.data() + parameter.size();
    const std::from_chars_result parsed = std::from_chars(parameter.data(), end, count);
    if (parsed.ec != std::errc() || parsed.ptr != end)
        throw std::invalid_argument("the parameter is no count");

    for (int32_t i = 0; i < count; ++i) {
        OruSDK::SendAsyncCustomResult(key, fmt::format("SampleAsyncCustomAction \"loop\" {}", i));
        co_await Seconds(1);
    }
}
