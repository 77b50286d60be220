#pragma once
#include "battle/netcode/replay/NetCodeModel.h"
#include "net/realtime/records.pb.h"

#include <optional>

// The content of a replay file. Only sources include this header, because it brings the real-time schema with it.
struct ReplayBody {
    struct Player {
        bool usesAutoGuard = false;
        int32_t title = 0;
        int32_t titleBackground = 0;
        int32_t titleColor = 0;

        // This also names the player's account.
        TAV::C2S::Protocol::MatchSkillData skills;

        std::optional<TAV::C2S::Protocol::MatchJewelryData> jewels;
    };

    static constexpr size_t AccountIDSize = 6;

    // Throws MalformedBytes. Bytes after the last player are ignored.
    static ReplayBody Read(std::string_view bytes);

    int32_t stageIndex = 0;
    bool hasExtraRound = false;
    bool updateOrder = false;

    // The inputs are in the order of the rounds' keys, and the end frames in the order of the file.
    std::vector<NetCodeModel::RoundInputs> rounds;
    std::vector<int32_t> endFrames;

    std::vector<Player> players;
};
