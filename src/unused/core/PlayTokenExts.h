#pragma once
#include "unused/core/PlayToken.h"

#include <nlohmann/json_fwd.hpp>

// Puts play tokens into messages.
struct PlayTokenExts {
    // The token as a JSON text.
    static nlohmann::ordered_json TokenValue(const PlayToken& token);
};
