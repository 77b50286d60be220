#pragma once
#include "battle/netcode/loop/NetCodeStrategies.h"

// The base of the input strategies. By itself it samples and delivers nothing.
class NetCodeInput : public NetCodeStrategy<IInputable> {
public:
    static constexpr float AUTO_GUARD_MIN_DISTANCE = 4; // along x

    using NetCodeStrategy::NetCodeStrategy;

    void Reset() override;

    void EnqueueInputData() override {}

    void ProcessInputKey() override {}

    // Tells whether a fighter with the auto-guard option guards now: it backs away from its target, and an attack or a
    // foreign projectile is near.
    static bool IsAutoGuard(Character* character);

protected:
    // Appends the live input of the local fighter to its list. Returns false when no input is due.
    bool SampleMyInput();

    // Hands both fighters their input of the current frame.
    void DeliverFrame();

    // Delivers the current frame if it belongs to the round, and clears the local input for the next one.
    void DeliverFrameAndFinish();

    // The frame to which the next sampled input belongs.
    int32_t m_inputFrame = 0;
};
