#pragma once
#include "battle/netcode/loop/InputData.h"
#include "core/ids/netcode.h"

#include <span>

namespace SyncSimulation {
using PredictionCompareResult = ids::SyncSimulation_PredictionCompareResult;

// Guesses the opponent's input, and takes the battle back when a guess was wrong.
class Prediction {
public:
    explicit Prediction(NetCodeBase& service) : m_service(service) {}

    void ClearPrediction()
    {
        lastOtherUserInput = {};
        rollBackFrame = 0;
    }

    void SetLastProcessInput(const InputData& lastInput) { lastOtherUserInput = lastInput; }

    // Repeats the last processed input.
    InputData CreatePredictionInput(int32_t frame) const;

    // Looks at stick and action only.
    static PredictionCompareResult CompareInput(const InputData& prediction, const InputData& realInput);

    // Stores real inputs of the other side, in any order, and moves ConfirmFrame on. When some contradict frames that
    // were simulated, it rolls back once; the caller then simulates again.
    //
    // An input is dropped with a warning when it lies outside the round or further on than the opponent can be, when
    // its frame has a real input already, and when the snapshot that it would need is gone.
    PredictionCompareResult VerifyPredictionInput(std::span<const InputData> realInputDatas);

    // Makes `frame` current and restores its snapshot, which must still be held. Later guesses are made anew.
    void RollBackTo(int32_t frame);

    InputData lastOtherUserInput;

    // The frame whose snapshot a rollback restores.
    int32_t rollBackFrame = 0;

private:
    // Returns true when the input contradicts a frame that was simulated.
    bool StoreRealInput(const InputData& input);

    NetCodeBase& m_service;
};
} // namespace SyncSimulation
