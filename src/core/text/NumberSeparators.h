#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace core {
// The separators within a number. Files, messages and logs have these in every language: 1,234.5.
struct NumberSeparators {
    char decimal = '.';
    std::string_view group = ",";

    // Returns the separators that readers of a language expect. `language` has a name of LanguageManager: a code
    // such as "zh_tw", or an enumerator such as "tc".
    static NumberSeparators Of(const std::string& language);

    // The separators of the language that the game is shown in. LanguageManager keeps them up to date.
    static NumberSeparators ForPlayer;
};

// Reads a whole number that the player has typed or pasted, with or without separators between groups of three digits.
// Returns nothing for any other text. That includes what may be a fraction: in German "1.234" is 1234, and "1,234"
// could be a little more than 1.
std::optional<int32_t> ReadTypedNumber(std::string_view typed);
} // namespace core
