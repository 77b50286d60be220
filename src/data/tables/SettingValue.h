#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

namespace TableData {
// The text of a setting, read once as each type that a caller may ask for. A reading is absent when the text isn't of
// that type.
struct SettingValue {
    SettingValue() = default;
    explicit SettingValue(std::string_view text);

    std::optional<int32_t> asInt;
    std::optional<float> asFloat;
    std::optional<int64_t> asLong;
    std::optional<double> asDouble;

    // Only the words "true" and "false" count, in any case.
    std::optional<bool> asBool;

    // The value of a setting that has no row.
    static const SettingValue None;
};
} // namespace TableData
