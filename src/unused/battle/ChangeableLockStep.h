#pragma once
// Changes the turn length and the input delay of a lock-step run while a battle goes on. While the delay grows inputs
// are duplicated, and while it shrinks frames are skipped. The duel's rollback roles have no use for it.
#include "core/ids.h"
#include "core/ids/netcode.h"

#include <functional>
#include <string>
#include <vector>

namespace ChangeableLockStep {
// A turn length and an input delay, both in frames.
struct Option {
    // Returns a preset. A number outside 0 to 2 gives the first.
    static Option Get(int32_t number);

    std::string ToString() const;

    bool operator==(const Option&) const = default;

    int32_t Interval = 0;
    int32_t Delay = 0;
};

// An option and the frame at which it applies.
struct OptionData {
    bool operator==(const OptionData&) const = default;

    ChangeableLockStep::Option Option;
    int32_t Frame = 0;
};

// The frames over which one option gives way to another.
class TurnTransition {
public:
    using Direction = ids::ChangeableLockStep_TurnTransition_Direction;

    // Between options of equal delay the end frame and the direction stay those of the last transition.
    void SetData(Option source, Option target, int32_t startFrame, std::function<void()> callback);

    // At the end frame the transition is done, and its callback runs.
    void Update(int32_t frame);

    void Reset() { m_IsDone = true; }

    bool IsDone() const { return m_IsDone; }

    Direction GetDirection() const { return m_direction; }

    // The number of extra copies of an input to queue.
    int32_t GetEnqueueDuplicationCount() const;

    bool NeedToDuplication(int32_t frame, int32_t inputFrame) const;
    bool NeedToSkip(int32_t frame) const;

private:
    bool IsRunning(Direction direction) const { return !m_IsDone && m_direction == direction; }

    int32_t m_sourceDelay = 0;
    int32_t m_targetDelay = 0;
    int32_t m_startFrame = 0;
    int32_t m_endFrame = 0;
    Direction m_direction = Direction::Increase;
    bool m_IsDone = true;
    std::function<void()> m_callback;
};

// Applies reserved options when their frame comes, and tells the netcode service.
class Manager {
public:
    static constexpr int32_t DefaultEnqueueCount = 1;
    static constexpr int32_t DefaultOptionNum = 0;

    Manager() = default;
    Manager(const Manager&) = delete;

    void Reset() { ClearReservation(); }

    // Also ends the transition.
    void ClearReservation();

    // A second reservation for a frame is dropped.
    void AddLockStepOption(int32_t frame, int32_t interval, int32_t delay);

    // Call this once in each frame.
    void Update();

    int32_t GetEnqueueDuplicationCount() const { return m_transition.GetEnqueueDuplicationCount(); }

    bool NeedToDuplicate(int32_t frame, int32_t inputFrame) const
    {
        return m_transition.NeedToDuplication(frame, inputFrame);
    }

    bool NeedToSkip(int32_t frame) const { return m_transition.NeedToSkip(frame); }

private:
    void Apply(const OptionData& reservation);
    void TurnTransitionEnd() const;

    std::vector<OptionData> m_reservedOption;
    Option m_currentOption = Option::Get(DefaultOptionNum);
    TurnTransition m_transition;
};
} // namespace ChangeableLockStep
