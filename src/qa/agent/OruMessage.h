#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The kinds of messages that the automation host sends, and the texts that answer those which fail.
namespace Oru::Helpers::Constants {
inline constexpr int32_t ORU_SDK_MESSAGE = 0;
inline constexpr int32_t ORU_CUSTOM_SYNC_MESSAGE = 1;
inline constexpr int32_t ORU_DYNAMIC_SDK_MESSAGE = 2;
inline constexpr int32_t ORU_CUSTOM_ASYNC_MESSAGE = 3;
inline constexpr int32_t ORU_CUSTOM_ASYNC_HEALTH_CHECK_MESSAGE = 4;

inline constexpr std::string_view ORU_PARAMETER_ERROR_MESSAGE = "Invalid parameter";
inline constexpr std::string_view ORU_EMPTY_MESSAGE = "There is no implementation";
inline constexpr std::string_view ORU_EXCEPTION_MESSAGE = "Exception occurred in onMessage - ";
} // namespace Oru::Helpers::Constants

// One question or order of the automation host. What the host leaves out keeps its default.
struct OruMessage {
    // The reply carries this id.
    int32_t messageId = 0;

    int32_t messageType = 0;

    // The name of the query or action.
    std::string message;

    std::string stringParam;

    // x, y, width and height, in fractions of the screen from its top left corner.
    std::vector<double> position;

    // Identifies one run of an asynchronous action.
    int64_t key = 0;

    // Each entry is the name of a component class, and then perhaps a member's name and the value that is looked for.
    std::optional<std::vector<std::vector<std::string>>> componentInfoList;
};
