#include "data/tables/fighters/AccountJewelCostProto.h"

namespace TAV::Table::Protocol {
std::array<AccountJewelEnchantCostType, 3> AccountJewelCostProto::MaterialType() const
{
    return {normalMaterial01Type, normalMaterial02Type, normalMaterial03Type};
}

std::array<int32_t, 3> AccountJewelCostProto::MaterialIndex() const
{
    return {normalMaterial01Index, normalMaterial02Index, normalMaterial03Index};
}

std::array<int32_t, 3> AccountJewelCostProto::MaterialCount() const
{
    return {normalMaterial01Count, normalMaterial02Count, normalMaterial03Count};
}
} // namespace TAV::Table::Protocol
