#pragma once
#include "net/realtime/records.pb.h"

#include <optional>

namespace CharacterData {
class Character;
}

// Describes the fighters that a player brings into a room.
struct FreeMatchManager {
    static constexpr int32_t MatchCharacterCount = 3;

    // Returns nothing for null.
    static std::optional<TAV::C2S::Protocol::Character> ConvertToC2SCharacter(const CharacterData::Character* card);
};
