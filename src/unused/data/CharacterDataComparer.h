#pragma once
#include "data/tables/Fwd.h"

#include <functional>

namespace DataSorter {
// Orders rows of the fighter table. Equal rows go by ascending index, also in a reversed order.
class CharacterDataComparer {
public:
    using Comparison = std::function<int32_t(const CharacterProto&, const CharacterProto&)>;

    explicit CharacterDataComparer(Comparison comparison, bool reverseOrder = false);

    int32_t Compare(const CharacterProto& left, const CharacterProto& right) const;

private:
    Comparison m_comparison;
    bool m_reverseOrder;
};
} // namespace DataSorter
