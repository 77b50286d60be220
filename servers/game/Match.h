#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace servers {
// What the game server knows of one match, while it is played and afterwards. In each pair the left side comes first.
struct Match {
    static constexpr size_t TeamSize = 3;

    // A player with a client of their own. In a single match each side has one, and in a team match three.
    struct Player {
        std::string accountId;
        size_t side = 0;

        // The computer plays for this player.
        bool isComputer = false;

        bool usesAutoGuard = false;

        // The client has left before the fight was decided.
        bool hasDroppedOut = false;
    };

    // One of a side's fighters and its owner. In a single match a player owns all three, and in a team match one.
    struct Slot {
        std::string accountId;
        std::string nickname;
        int32_t tierGrade = 1;

        // The user number, by which others find the owner's profile.
        int64_t usn = 0;

        // Is 0 until a fighter is picked.
        int32_t fighter = 0;
        int32_t fighterGrade = 0;

        // The place in the side's order, from 1.
        int32_t order = 0;
    };

    struct Side {
        // Returns the slots in the order in which they fight.
        std::array<Slot, TeamSize> LineUp() const;

        std::array<Slot, TeamSize> slots;

        // A draw counts as a win for both sides.
        int32_t wins = 0;
    };

    struct Round {
        std::array<int32_t, 2> fighters = {};
        std::array<int32_t, 2> hp = {};

        // Is empty after a draw.
        std::optional<size_t> winner = {};
        int32_t endFrame = 0;

        // The number of clients that have reported this round's end.
        size_t reportCount = 0;
    };

    int32_t roomId = 0;
    int32_t modeIndex = 0;
    bool isTeamMatch = false;

    // Both sides change their fighter after each round. Otherwise the winner stays.
    bool changesFighters = false;

    // Those of the left side come first, each side's in the order of their slots.
    std::vector<Player> players = {};

    std::array<Side, 2> sides = {};
    std::vector<Round> rounds = {};
    int32_t framesPerSecond = 60;
    bool hasExtraRound = false;

    // The clients have reported different ends of a round.
    bool isOutOfStep = false;

    // Two reports of the first such round that differ, a line for each.
    std::string disagreement = {};

    // The match has a result. One that falls through before its first round never gets one.
    bool isDecided = false;
    std::optional<size_t> winner = {};
};
} // namespace servers
