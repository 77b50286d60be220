#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Compares, hashes and splits UTF-8 strings. Case is ignored character by character, whatever the device's locale.
struct StringExts {
    // Two absent strings are equal. An absent string differs from an empty one.
    static bool EqualsIgnoreCase(std::optional<std::string_view> a, std::optional<std::string_view> b);

    // Returns a negative number when `a` sorts first, 0 when the strings are equal, and a positive number otherwise.
    static int32_t CompareToIgnoreCase(std::string_view a, std::string_view b);

    // Every string contains an empty `value`.
    static bool ContainsIgnoreCase(std::string_view source, std::string_view value);

    // Converts the ASCII letters to lower case, and changes nothing else.
    static std::string ToCanonicalizedPath(std::string_view path);

    // Splits the text at `separator` and parses each piece. Pieces that are not 32-bit integers are skipped.
    static std::vector<int32_t> SplitToIntList(std::string_view text, std::string_view separator);

    // Nothing calls these yet.

    // Returns the key under which a localised text is stored. The hash is the same in every run and on every device.
    static int32_t GetCaseInsensitiveHashCode(std::string_view text);

    static int32_t GetTableHashCode(std::string_view text) { return GetCaseInsensitiveHashCode(text); }

    // Texts are kept in UTF-8 already, so this copies the bytes. It adds no byte-order mark.
    static std::vector<uint8_t> GetUTF8Bytes(std::string_view text) { return {text.begin(), text.end()}; }
};
