#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Comparing and hashing names without regard to letter case, letter by letter and the same in every language.
struct StringExts {
    static bool EqualsIgnoreCase(std::optional<std::string_view> a, std::optional<std::string_view> b);
    static int32_t CompareToIgnoreCase(std::string_view a, std::string_view b); // negative, 0, positive
    static bool ContainsIgnoreCase(std::string_view source, std::string_view value);
    // The number under which localised texts are stored: the same in every run and on every device.
    static int32_t GetCaseInsensitiveHashCode(std::string_view text);

    static int32_t GetTableHashCode(std::string_view text) { return GetCaseInsensitiveHashCode(text); }

    static std::string ToCanonicalizedPath(std::string_view path); // lower case; folds ASCII only
    static std::vector<int32_t> SplitToIntList(std::string_view text,
                                               std::string_view separator); // skips what is no number
};
