#pragma once
#include "battle/netcode/loop/InputData.h"

namespace SyncSimulation {
// Guesses the opponent's input, and finds the frame to go back to when a guess was wrong.
class Prediction {
public:
    void ClearPrediction() { *this = {}; }

    void SetLastProcessInput(const InputData& lastInput) { lastOtherUserInput = lastInput; }

    InputData lastOtherUserInput;

    // The frame whose snapshot a rollback restores.
    int32_t rollBackFrame = 0;
};
} // namespace SyncSimulation
