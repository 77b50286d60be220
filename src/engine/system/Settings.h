#pragma once
#include <string>
#include <string_view>
#include <variant>

namespace engine {
// The player's local values, in "settings.json" of the data folder; without one only in memory.
struct Settings {
    static bool Has(std::string_view key);
    static int32_t GetInt(std::string_view key, int32_t otherwise = 0);
    static float GetFloat(std::string_view key, float otherwise = 0);
    static std::string GetText(std::string_view key, std::string otherwise = {});
    static void Set(std::string_view key, std::variant<int32_t, float, std::string> value);
    static void Delete(std::string_view key);
    static void Flush();
};
} // namespace engine
