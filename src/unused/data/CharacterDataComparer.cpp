#include "unused/data/CharacterDataComparer.h"

#include "data/model/fighters/DataSorter.h"
#include "data/tables/fighters/CharacterProto.h"

namespace DataSorter {
CharacterDataComparer::CharacterDataComparer(Comparison comparison, bool reverseOrder)
    : m_comparison(std::move(comparison)), m_reverseOrder(reverseOrder)
{}

int32_t CharacterDataComparer::Compare(const CharacterProto& left, const CharacterProto& right) const
{
    const int32_t order = m_reverseOrder ? m_comparison(right, left) : m_comparison(left, right);
    if (order != 0)
        return order;
    return (left.index() > right.index()) - (left.index() < right.index());
}
} // namespace DataSorter
