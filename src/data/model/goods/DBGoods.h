#pragma once
#include "core/ids.h"
#include "core/ids/goods.h"
#include "data/tables/Fwd.h"

#include <string>

namespace DBData {
// How many of an item the player holds.
struct Item {
    int32_t m_itemIndex = 0;
    int32_t m_count = 0;
    bool m_isDisassembleLock = false;
};

// An amount of something that a player can receive or pay.
struct Goods {
    Goods() = default;
    explicit Goods(const Item& item);
    Goods(const GoodsProto* goodsTable, int64_t count);
    Goods(const CurrencyProto& currencyTable, int64_t count);
    Goods(const CurrencyProto& currencyTable, double doubleValue);

    Goods Clone() const { return *this; }

    // Nothing calls these yet.

    // Currencies, fighters and items have texts of their own; other goods take those of their type. Both are empty
    // when a row is missing.
    std::string Name() const;
    std::string Description() const;

    // The row of the goods type. When it is null, the texts look it up by m_goodsType.
    mutable const GoodsProto* m_goodsTable = nullptr;

    GoodsType m_goodsType = GoodsType::None;

    // The index in the table of the goods type.
    int32_t m_goodsIndex = 0;

    int32_t m_goodsGrade = 0;
    int32_t m_goodsLevel = 0;
    int64_t m_goodsCount = 0;
    bool m_newGet = false;
    int32_t m_reason = 0;

    // The amount of a currency that has fractions.
    double m_goodsDoubleValue = 0;
};
} // namespace DBData
