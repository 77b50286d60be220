#include "data/tables/RowIndex.h"

#include <bit>
#include <utility>

namespace TableData {
void RowIndex::Reserve(size_t count)
{
    if (2 * count <= m_slots.size())
        return;
    const std::vector<Slot> old = std::exchange(m_slots, std::vector<Slot>(std::bit_ceil(2 * count)));
    m_mask = static_cast<uint32_t>(m_slots.size() - 1);
    m_count = 0;
    for (const Slot& slot : old)
        if (slot.position != Missing)
            Add(slot.key, slot.position);
}

void RowIndex::Add(int32_t key, int32_t position)
{
    Reserve(m_count + 1);
    uint32_t at = Home(key);
    while (m_slots[at].position != Missing)
        at = (at + 1) & m_mask;
    m_slots[at] = {key, position};
    ++m_count;
}
} // namespace TableData
