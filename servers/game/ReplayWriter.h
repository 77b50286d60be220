#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

namespace servers {
// Collects a duel as the game server relays it, and writes the replay file.
class ReplayWriter {
public:
    struct SkillTier {
        int32_t tier = 0;
        std::vector<int32_t> levels;
    };

    struct Fighter {
        int32_t index = 0;
        int32_t passiveIndex = 0;
        std::vector<SkillTier> tiers;
    };

    struct Player {
        // The file has room for exactly six bytes.
        std::string accountID;

        bool usesAutoGuard = false;
        int32_t title = 0;
        int32_t titleBackground = 0;
        int32_t titleColor = 0;
        std::vector<Fighter> fighters;

        // Attack, defence and hit points, or nothing.
        std::vector<int32_t> jewels;
    };

    // Inputs before the first round are ignored.
    void StartRound() { m_rounds.emplace_back(); }

    // Appends the payload of an INPUT_KEY_SYNC message to the side that it names. Playback goes by position, so pass
    // each side's blocks in the order in which its client sent them. A block of a wrong size is ignored.
    void AddInput(std::string_view block);

    void EndRound(int32_t endFrame);

    // Throws std::invalid_argument for an account id that is not six bytes long.
    std::string ToBytes() const;

    // A client plays only files with the replay version of its last battle revision.
    int32_t version = 0;
    int32_t revisionIndex = 0;

    int32_t stageIndex = 0;

    // The last round is an extra round.
    bool hasExtraRound = false;

    // The left side's fighter is updated first.
    bool updateOrder = false;

    std::vector<Player> players;

private:
    struct Round {
        int32_t endFrame = 0;

        // The blocks of the left side and of the right side, back to back.
        std::array<std::string, 2> blocks;
    };

    std::vector<Round> m_rounds;
};
} // namespace servers
