#include "battle/netcode/loop/Prediction.h"

#include "battle/entities/visuals/ShownEffects.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/netcode/snapshots/GameStateSync.h"
#include "battle/netcode/statistics/NetCodeDebugger_BalanceQALog.h"
#include "engine/base/Log.h"

#include <algorithm>

namespace SyncSimulation {
// The opponent runs at most MaxPrediction frames past the last local input, and samples ahead of that by the delay.
static int32_t LastPossibleFrame(NetCodeBase& service)
{
    const int32_t lastLocalInput = service.MyInputs().LastFrame();
    return std::min(lastLocalInput + service.MaxPrediction + service.delayBufferSize, service.maxSyncFrame);
}

static bool DropInput(int32_t frame, std::string_view why)
{
    Log::Warning("An input was dropped: frame {} {}", frame, why);
    return false;
}

InputData Prediction::CreatePredictionInput(int32_t frame) const
{
    // Nobody acts in a round's first frame, even without a delay. That is no guess, so frame 0 needs no snapshot.
    if (frame == 1)
        return {.syncFrame = frame};
    return {lastOtherUserInput.joystickDir, lastOtherUserInput.animationState, frame, true};
}

PredictionCompareResult Prediction::CompareInput(const InputData& prediction, const InputData& realInput)
{
    const float dx = prediction.joystickDir.x - realInput.joystickDir.x;
    const float dy = prediction.joystickDir.y - realInput.joystickDir.y;
    const bool isEqual = dx * dx + dy * dy < 9.9999994e-11f && prediction.animationState == realInput.animationState;
    return isEqual ? PredictionCompareResult::PrecitionEqual : PredictionCompareResult::RollBack;
}

PredictionCompareResult Prediction::VerifyPredictionInput(std::span<const InputData> realInputDatas)
{
    int32_t firstWrongFrame = INT32_MAX;
    for (const InputData& input : realInputDatas)
        if (StoreRealInput(input))
            firstWrongFrame = std::min(firstWrongFrame, input.syncFrame);
    if (firstWrongFrame == INT32_MAX)
        return PredictionCompareResult::PrecitionEqual;

    // A rollback discards the history before its frame. So it must not pass over an input that is still missing.
    RollBackTo(std::min(firstWrongFrame - 1, m_service.ConfirmFrame));
    return PredictionCompareResult::RollBack;
}

bool Prediction::StoreRealInput(const InputData& input)
{
    const int32_t frame = input.syncFrame;
    if (frame < 1 || frame > LastPossibleFrame(m_service))
        return DropInput(frame, "lies outside the round, or further on than the opponent can be");
    m_service.AdvanceConfirmFrame();

    SideInputs& inputs = m_service.OtherInputs();
    if (inputs.HasReal(frame))
        return DropInput(frame, "has one already");
    const bool isWrong =
        frame <= m_service.m_currentFrame && CompareInput(inputs.At(frame), input) == PredictionCompareResult::RollBack;
    if (isWrong && !GameStateSync::Instance()->HasFrame(m_service.ConfirmFrame))
        return DropInput(frame, "can no longer be taken back");
    inputs.Receive(input);
    m_service.AdvanceConfirmFrame();
    return isWrong;
}

void Prediction::RollBackTo(int32_t frame)
{
    rollBackFrame = frame;
    ShownEffects::TakeBack(frame);
    NetCodeDebugger_BalanceQALog::OnRollBackEvent(frame);
    m_service.OtherInputs().RenewGuesses(frame);
    m_service.SeekFrame(frame);

    // Restoring empties the rings. While the next frame's input is missing, this frame may be needed again.
    GameStateSync::Instance()->SeekFrame(frame);
    GameStateSync::Instance()->Record(frame);
}
} // namespace SyncSimulation
