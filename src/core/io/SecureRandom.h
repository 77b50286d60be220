#pragma once
#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

// Random values that nobody can guess: keys, tokens, session ids. Any thread may draw them. What happens in a fight, or
// only has to look random, comes from engine/math/Random.h.
struct SecureRandom {
    // Returns two lower-case hexadecimal digits for each byte.
    static std::string Hex(size_t byteCount);

    // Draws each character from `alphabet`, which has 2, 4, 8, ... or 256 characters: others would not be equally
    // likely.
    static std::string Text(size_t length, std::string_view alphabet);

    // Returns a number from 0 to the largest int64_t.
    static int64_t Id();
};
