#include "unused/battle/ChangeableLockStep.h"

#include "battle/netcode/loop/NetCodeManager.h"

#include <algorithm>

namespace ChangeableLockStep {
Option Option::Get(int32_t number)
{
    constexpr Option presets[] = {{1, 3}, {2, 4}, {3, 6}};
    return presets[number >= 0 && number < std::ssize(presets) ? number : 0];
}

std::string Option::ToString() const
{
    return fmt::format("Interval : {}, Delay : {}", Interval, Delay);
}

void TurnTransition::SetData(Option source, Option target, int32_t startFrame, std::function<void()> callback)
{
    m_IsDone = false;
    m_startFrame = startFrame;
    m_sourceDelay = source.Delay;
    m_targetDelay = target.Delay;
    m_callback = std::move(callback);
    if (source.Delay < target.Delay) {
        m_endFrame = startFrame + source.Interval;
        m_direction = Direction::Increase;
    } else if (target.Delay < source.Delay) {
        m_endFrame = startFrame + source.Delay - target.Delay;
        m_direction = Direction::Decrease;
    }
}

void TurnTransition::Update(int32_t frame)
{
    if (m_IsDone || frame < m_endFrame)
        return;
    m_IsDone = true;
    if (m_callback)
        m_callback();
}

int32_t TurnTransition::GetEnqueueDuplicationCount() const
{
    return IsRunning(Direction::Increase) ? m_targetDelay - m_sourceDelay : 0;
}

bool TurnTransition::NeedToDuplication(int32_t frame, int32_t inputFrame) const
{
    return IsRunning(Direction::Increase) && inputFrame - frame <= m_targetDelay;
}

bool TurnTransition::NeedToSkip(int32_t frame) const
{
    return IsRunning(Direction::Decrease) && frame >= m_startFrame && frame <= m_endFrame;
}

void Manager::ClearReservation()
{
    m_reservedOption.clear();
    m_transition.Reset();
}

void Manager::AddLockStepOption(int32_t frame, int32_t interval, int32_t delay)
{
    if (std::ranges::find(m_reservedOption, frame, &OptionData::Frame) == m_reservedOption.end())
        m_reservedOption.push_back({{interval, delay}, frame});
}

void Manager::Update()
{
    const int32_t frame = NetCodeManager::GetService()->m_currentFrame;
    m_transition.Update(frame);
    const auto due = std::ranges::find(m_reservedOption, frame, &OptionData::Frame);
    if (due == m_reservedOption.end())
        return;
    const OptionData reservation = *due;
    m_reservedOption.erase(due);
    Apply(reservation);
}

void Manager::Apply(const OptionData& reservation)
{
    if (reservation.Option == m_currentOption)
        return;
    m_transition.SetData(m_currentOption, reservation.Option, reservation.Frame, [this] { TurnTransitionEnd(); });
    if (m_transition.GetDirection() == TurnTransition::Direction::Decrease)
        NetCodeManager::GetService()->ChangeLockStepInterval(reservation.Option.Interval);
    m_currentOption = reservation.Option;
}

void Manager::TurnTransitionEnd() const
{
    NetCodeManager::GetService()->LockStepTransitionEnd(m_currentOption.Interval, m_currentOption.Delay);
}
} // namespace ChangeableLockStep
