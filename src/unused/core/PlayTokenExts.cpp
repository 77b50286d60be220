/*
 * Hands out a token's text as a JSON string, so a numeric token is quoted too.
 */
#include "unused/core/PlayTokenExts.h"

#include "core/io/SecureKey.h"
#include "unused/core/PlayToken.h"
#include "unused/core/PlayTokenExts.h"

#include <nlohmann/json.hpp>

nlohmann::ordered_json PlayTokenExts::TokenValue(const PlayToken& token)
{
    return token.playToken;
}
