#include "battle/netcode/snapshots/RingBuffer.h"

#include "core/time/SyncClock.h"

#include <algorithm>

namespace SyncSimulation {
IRingBuffer::IRingBuffer(int32_t capacity) : _frame(std::max(capacity, 1)) {}

void IRingBuffer::Clear()
{
    std::fill(_frame.begin(), _frame.end(), 0);
    _head = 0;
}

void IRingBuffer::Release()
{
    _frame = std::vector<int32_t>();
    _head = 0;
}

int32_t IRingBuffer::ClaimSlot()
{
    const int32_t frame = SyncClock::current->m_currentFrame;
    if (frame == 0 || _frame.empty())
        return -1;
    const int32_t older = SlotOf(frame);
    if (older >= 0)
        _frame[older] = 0;
    const int32_t slot = _head;
    _frame[slot] = frame;
    _head = (slot + 1) % Capacity();
    return slot;
}

int32_t IRingBuffer::TakeSlot()
{
    const int32_t slot = SlotOf(SyncClock::current->m_currentFrame);
    Clear();
    return slot;
}

int32_t IRingBuffer::SlotOf(int32_t frame) const
{
    // The tag 0 marks an empty slot, not a save of frame 0.
    if (frame == 0)
        return -1;
    const auto found = std::find(_frame.begin(), _frame.end(), frame);
    return found == _frame.end() ? -1 : static_cast<int32_t>(found - _frame.begin());
}
} // namespace SyncSimulation
