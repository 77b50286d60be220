#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// A kind of account jewel.
struct AccountJewelStatGroupProto {
    int32_t accountJewelMainIndex = 0;
    int32_t unused = 0;
    AccountJewelStatType statType{};
    std::string thumbnail;
    std::string statNameString;
    int32_t accountJewelStatGroup = 0;
    std::string nameTag;

    int32_t index() const { return accountJewelMainIndex; }

    FIELDS(AccountJewelStatGroupProto, (2, accountJewelMainIndex), (3, unused), (5, statType), (6, thumbnail),
           (7, statNameString), (8, accountJewelStatGroup), (9, nameTag))
};
} // namespace TAV::Table::Protocol
