#include "data/model/fighters/DataSorter.h"

#include "core/ids/fighters.h"
#include "data/model/fighters/CharacterCard.h"

namespace DataSorter {
const CharacterComparer CharacterComparer::s_defaultComparer;

CharacterComparer::CharacterComparer(Comparison comparison, bool priorityComparison)
    : m_comparison(std::move(comparison)), m_priorityComparison(priorityComparison)
{}

CharacterComparer CharacterComparer::ByPower(bool reverseOrder)
{
    CharacterComparer comparer;
    comparer.m_comparison = [](const Card& left, const Card& right) {
        return left.Stats[BattleStat::TotalPower].CompareTo(right.Stats[BattleStat::TotalPower]);
    };
    comparer.m_reverseOrder = reverseOrder;
    return comparer;
}

int32_t CharacterComparer::Compare(const Card& left, const Card& right) const
{
    if (m_priorityComparison && m_comparison)
        return m_comparison(left, right);
    if (left.IsLock != right.IsLock)
        return left.IsLock ? 1 : -1;
    if (m_comparison)
        return m_reverseOrder ? m_comparison(right, left) : m_comparison(left, right);
    for (const ChainLink& link : m_comparisonList) {
        if (!link.comparison)
            continue;
        const int32_t order = link.reverseOrder ? link.comparison(right, left) : link.comparison(left, right);
        if (order != 0)
            return order;
    }
    return 0;
}

void CharacterComparer::Sort(CharacterData::CardList& cards) const
{
    std::ranges::stable_sort(cards, [this](const auto& left, const auto& right) { return Compare(*left, *right) < 0; });
}
} // namespace DataSorter
