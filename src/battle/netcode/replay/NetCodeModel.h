#pragma once
#include "battle/netcode/loop/InputData.h"

#include <array>
#include <span>

class Multi_DuelModeModel;

namespace TAV::C2S::Protocol {
class MatchInputData;
}

// The referee's copy of a match's inputs. Nothing fills it yet.
struct NetCodeModelTemp {
    static inline int32_t maxRound = 0;
    static inline int32_t extraRound = 0;
    static std::vector<TAV::C2S::Protocol::MatchInputData> inputData;
};

// Holds the inputs of a duel that was played before, for the roles that run it again.
class NetCodeModel {
public:
    // The left side's inputs and the right side's, in playing order. Their frames are known only modulo 4096.
    using RoundInputs = std::array<std::vector<SyncSimulation::InputData>, 2>;

    // Makes this many rounds without inputs.
    void InitPlayedData(int32_t roundCount);

    // Takes the inputs from a replay file, and gives the duel its stage, update order, titles, mastery and jewels.
    // For a broken file it logs an error, changes nothing and returns false.
    bool SetPlayedData(std::span<const uint8_t> body, Multi_DuelModeModel& duel);

    // Takes the inputs from NetCodeModelTemp. Entries of unknown rounds and inputs of a wrong size are left out.
    void SetPlayedDataReferee();

    // Returns null for a round that wasn't recorded.
    const RoundInputs* InputsOf(int32_t round) const;

    // Returns the last frame for which both sides have an input, or 0.
    int32_t GetMinRoundPlayedInputFrame(int32_t round) const;

    // Without a recorded end, the round ends with its inputs.
    int32_t GetCurrentRoundEndFrame(int32_t round) const;

    // Sets the option on this account's cards, of the left side's user and of the main opponent.
    static void ReplaceAutoGuardOption(std::string_view accountID, bool isOn);

    // Forgets the inputs and the end frames.
    void Release();

    void Reset() {}

    // Nothing calls this yet.
    const std::vector<RoundInputs>& PlayedInputData() const { return playedInputData; }

    int32_t maxRound = 0;

    // The number, from 1 on, of the round that is the extra round, or 0.
    int32_t extraRound = 0;

    // An observer is catching up, and has reached the last round that was played.
    bool fastFowardFrame = false;
    bool isLastRoundSimulation = false;

private:
    std::vector<RoundInputs> playedInputData;

    // In the order of the file or of the referee's list, which has to be that of the rounds.
    std::vector<int32_t> m_endFrame;
};
