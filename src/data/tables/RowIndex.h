#pragma once
#include <cstddef>
#include <cstdint>
#include <vector>

namespace TableData {
// Finds the position of a row from a 32-bit key in constant time. This is a hash table with open addressing that is
// never more than half full.
class RowIndex {
public:
    static constexpr int32_t Missing = -1;

    void Clear() { *this = RowIndex(); }

    // Makes room for `count` entries in all.
    void Reserve(size_t count);

    // Several positions may share a key, as when the key is a hash. Their order is not kept.
    void Add(int32_t key, int32_t position);

    // Returns the first position under `key` that `accepts` agrees to, or Missing.
    template <class Accepts>
    int32_t Find(int32_t key, const Accepts& accepts) const
    {
        for (uint32_t at = Home(key);; at = (at + 1) & m_mask) {
            const Slot slot = m_slots[at];
            if (slot.position == Missing || (slot.key == key && accepts(slot.position)))
                return slot.position;
        }
    }

    int32_t Find(int32_t key) const
    {
        return Find(key, [](int32_t) { return true; });
    }

private:
    struct Slot {
        int32_t key = 0;
        int32_t position = Missing;
    };

    // Multiplying by the golden ratio spreads keys that count up evenly over the slots.
    uint32_t Home(int32_t key) const
    {
        return (uint64_t{static_cast<uint32_t>(key) * 0x9E3779B9u} * (m_mask + 1)) >> 32;
    }

    std::vector<Slot> m_slots{Slot()};
    uint32_t m_mask = 0; // the number of slots, less one
    size_t m_count = 0;
};
} // namespace TableData
