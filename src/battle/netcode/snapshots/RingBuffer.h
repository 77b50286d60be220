#pragma once
#include "engine/base/Assert.h"

#include <cstdint>
#include <vector>

namespace SyncSimulation {
// The bookkeeping of a ring, whatever its slots hold: which slot was written in which frame.
class IRingBuffer {
public:
    virtual ~IRingBuffer() = default;

    // Forgets all frames. The slots keep their values for reuse.
    void Clear();

    // Frees the slots. The ring must not be used afterwards.
    virtual void Release();

    int32_t Capacity() const { return static_cast<int32_t>(_frame.size()); }

    // The number of saves since the ring was cleared or last came full circle.
    int32_t Size() const { return _head; }

    bool IsEmpty() const { return Size() == 0; }

    bool IsFull() const { return Size() == Capacity(); }

    // Nothing calls this yet.
    bool isExitsFrame(int32_t frame) const { return SlotOf(frame) >= 0; }

protected:
    explicit IRingBuffer(int32_t capacity);

    // Tags the slot at the head with the current frame and advances. Returns that slot, or -1 in frame 0.
    int32_t ClaimSlot();

    // Returns the slot of the current frame, or -1, and forgets all frames.
    int32_t TakeSlot();

    // The slot that is written next.
    int32_t _head = 0;

private:
    int32_t SlotOf(int32_t frame) const;

    // The frame in which each slot was written, or 0.
    std::vector<int32_t> _frame;
};

// Keeps one object's states of the last frames. Most owners use it through Saved<T>.
template <class T>
class RingBuffer final : public IRingBuffer {
public:
    explicit RingBuffer(int32_t capacity) : IRingBuffer(capacity), _data(Capacity()) {}

    // Returns the slot that the next Push writes, to be filled in place. Nothing moves.
    T& Pop()
    {
        ASSERT(!_data.empty(), "a released ring has no slots");
        return _data[_head];
    }

    // Stores the state of the current frame, in place of an earlier save of that frame. Frame 0 is never stored.
    void Push(const T& value)
    {
        const int32_t slot = ClaimSlot();
        if (slot >= 0)
            _data[slot] = value;
    }

    // Returns the state of the frame that is being restored, or null when that frame wasn't saved. The netcode makes
    // that frame current before it restores. The ring forgets all frames, because the later ones are simulated again
    // and no rollback goes back to this one or before it.
    const T* Peek()
    {
        const int32_t slot = TakeSlot();
        return slot >= 0 ? &_data[slot] : nullptr;
    }

    T& Item(int32_t index) { return _data[index]; }

    void Release() override
    {
        IRingBuffer::Release();
        _data = std::vector<T>();
    }

private:
    std::vector<T> _data;
};
} // namespace SyncSimulation
