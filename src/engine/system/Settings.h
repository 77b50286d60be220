#pragma once
#include <string>
#include <string_view>
#include <variant>

namespace engine {
// The player's local preferences, by key. They are kept in "settings.json" in the data folder, or only in memory when
// the program has no data folder. A file that can't be read is logged and counts as empty.
// Use them from the main thread only.
struct Settings {
    // Whether the key has a value of any type.
    static bool Has(std::string_view key);

    // The getters return `otherwise` when the key is missing or holds another type. An int does not read as a float.
    static int32_t GetInt(std::string_view key, int32_t otherwise = 0);
    static float GetFloat(std::string_view key, float otherwise = 0);
    static std::string GetText(std::string_view key, std::string otherwise = {});

    // A change can be read back at once. It reaches the disk with Flush, or when the program quits normally.
    static void Set(std::string_view key, std::variant<int32_t, float, std::string> value);
    static void Delete(std::string_view key);

    // Replaces the whole file, if anything has changed. A failure is logged, and the next Flush tries again.
    static void Flush();
};
} // namespace engine
