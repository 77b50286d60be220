#pragma once
#include <cstdint>
#include <string>

// The sign-in token of one play session.
struct PlayToken {
    std::string playToken;

    PlayToken() = default;

    explicit PlayToken(std::string text) : playToken(std::move(text)) {}

    explicit PlayToken(int64_t number) : playToken(std::to_string(number)) {}

    // Returns 0 when the token is not a number.
    explicit operator int64_t() const;
};
