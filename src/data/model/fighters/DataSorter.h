#pragma once
#include "data/model/fighters/Cards.h"

#include <functional>

// The orders of fighter lists. A comparison is negative when its left side comes first, and 0 for equals.
namespace DataSorter {
// Orders fighter cards: locked cards last, and otherwise by one comparison or by a chain of them.
class CharacterComparer {
public:
    using Card = CharacterData::Character;
    using Comparison = std::function<int32_t(const Card&, const Card&)>;

    struct ChainLink {
        Comparison comparison;
        bool reverseOrder = false;
    };

    // Puts locked cards last and finds all others equal. Nothing uses this yet.
    static const CharacterComparer s_defaultComparer;

    CharacterComparer() = default;

    // With `priorityComparison` the comparison alone decides, also between a locked and an unlocked card. Nothing uses
    // this constructor yet.
    CharacterComparer(Comparison comparison, bool priorityComparison);

    // With `reverseOrder` the stronger card comes first. As yet, all cards are equal: their TotalPower is always 0.
    static CharacterComparer ByPower(bool reverseOrder);

    int32_t Compare(const Card& left, const Card& right) const;

    // Equal cards keep their order. The list must have no empty slots.
    void Sort(CharacterData::CardList& cards) const;

    // Used when there is no main comparison: the first link that tells two cards apart decides. Nothing fills this
    // list yet.
    std::vector<ChainLink> m_comparisonList;

private:
    Comparison m_comparison;
    bool m_reverseOrder = false;
    bool m_priorityComparison = false;
};
} // namespace DataSorter
