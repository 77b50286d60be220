#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// What the step up from an account jewel's level costs.
struct AccountJewelCostProto {
    int32_t accountJewelCostIndex = 0;
    int32_t unused = 0;
    int32_t statLevel = 0;
    AccountJewelEnchantCostType normalMaterial01Type{};
    int32_t normalMaterial01Index = 0;
    int32_t normalMaterial01Count = 0;
    AccountJewelEnchantCostType normalMaterial02Type{};
    int32_t normalMaterial02Index = 0;
    int32_t normalMaterial02Count = 0;
    AccountJewelEnchantCostType normalMaterial03Type{};
    int32_t normalMaterial03Index = 0;
    int32_t normalMaterial03Count = 0;

    int32_t index() const { return accountJewelCostIndex; }

    bool Used() const { return unused == 0; }

    std::array<AccountJewelEnchantCostType, 3> MaterialType() const;
    std::array<int32_t, 3> MaterialIndex() const;
    std::array<int32_t, 3> MaterialCount() const;

    FIELDS(AccountJewelCostProto, (2, accountJewelCostIndex), (3, unused), (4, statLevel), (5, normalMaterial01Type),
           (6, normalMaterial01Index), (7, normalMaterial01Count), (8, normalMaterial02Type),
           (9, normalMaterial02Index), (10, normalMaterial02Count), (11, normalMaterial03Type),
           (12, normalMaterial03Index), (13, normalMaterial03Count))
};
} // namespace TAV::Table::Protocol
