#include "battle/netcode/loop/SideInputs.h"

#include "engine/base/Assert.h"

#include <algorithm>

namespace SyncSimulation {
void SideInputs::Start(int32_t delay, int32_t lastFrame)
{
    m_inputs.clear();
    m_inputs.reserve(std::max(delay, lastFrame));
    StartOver(delay);
}

void SideInputs::StartOver(int32_t delay)
{
    InputData held = At(LastFrame());
    m_inputs.clear();
    for (held.syncFrame = 1; held.syncFrame <= delay; ++held.syncFrame)
        m_inputs.push_back(held);
}

void SideInputs::Set(const InputData& input)
{
    ASSERT(input.syncFrame >= 1, "the frames of a round count from 1");
    m_inputs.resize(input.syncFrame - 1);
    m_inputs.push_back(input);
}

void SideInputs::AddRecorded(std::span<const InputData> inputs)
{
    m_inputs.insert(m_inputs.end(), inputs.begin(), inputs.end());
}

bool SideInputs::Receive(const InputData& input)
{
    if (HasReal(input.syncFrame))
        return false;
    while (LastFrame() < input.syncFrame)
        m_inputs.push_back(Guess(LastFrame() + 1));
    m_inputs[input.syncFrame - 1] = {input.joystickDir, input.animationState, input.syncFrame};
    return true;
}

void SideInputs::RenewGuesses(int32_t afterFrame)
{
    while (LastFrame() > afterFrame && m_inputs.back().isPrediction)
        m_inputs.pop_back();
    for (int32_t frame = afterFrame + 1; frame <= LastFrame(); ++frame)
        if (!HasReal(frame))
            m_inputs[frame - 1] = Guess(frame);
}

InputData SideInputs::At(int32_t frame) const
{
    return frame >= 1 && frame <= LastFrame() ? m_inputs[frame - 1] : InputData{.syncFrame = frame};
}

bool SideInputs::HasReal(int32_t frame) const
{
    return frame >= 1 && frame <= LastFrame() && !m_inputs[frame - 1].isPrediction;
}

InputData SideInputs::Guess(int32_t frame) const
{
    const InputData before = At(frame - 1);
    return {before.joystickDir, before.animationState, frame, frame > 1};
}
} // namespace SyncSimulation
