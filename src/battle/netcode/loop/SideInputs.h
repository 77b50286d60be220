#pragma once
#include "battle/netcode/loop/InputData.h"

#include <span>

namespace SyncSimulation {
// What one side of a duel does, frame by frame: real inputs, and guesses for those that are still to come. Frames count
// from 1.
class SideInputs {
public:
    // Begins a round. Nobody can have pressed anything in the frames of the delay.
    void Start(int32_t delay, int32_t lastFrame);

    // Counts the frames from 1 again in the middle of a fight. What the side holds goes on, also a charge or a guard.
    void StartOver(int32_t delay);

    // Takes an input that was made here, or guessed. It becomes the last one, so later ones are forgotten. Frames that
    // were left out before it are empty.
    void Set(const InputData& input);

    // Appends a recorded round, which begins behind the frames of the delay. The frames that a replay names have only
    // twelve bits, so the order counts.
    void AddRecorded(std::span<const InputData> inputs);

    // Takes a real input from the network, in any order. Guesses fill a gap before it. Returns false, and changes
    // nothing, when the frame has a real one already.
    bool Receive(const InputData& input);

    // Makes the guesses after this frame anew, and forgets those at the end.
    void RenewGuesses(int32_t afterFrame);

    // Without an entry, the input is empty.
    InputData At(int32_t frame) const;

    bool HasReal(int32_t frame) const;

    // The last frame that has an input, real or guessed.
    int32_t LastFrame() const { return static_cast<int32_t>(m_inputs.size()); }

private:
    // Repeats the input before it. Nobody acts in a round's first frame, so that one is known and no guess.
    InputData Guess(int32_t frame) const;

    // Position k holds frame k + 1.
    std::vector<InputData> m_inputs;
};
} // namespace SyncSimulation
