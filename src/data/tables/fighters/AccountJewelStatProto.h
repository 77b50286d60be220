#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// What an account jewel adds at one level.
struct AccountJewelStatProto {
    int32_t accountJewelStatIndex = 0;
    int32_t unused = 0;
    int32_t accountJewelStatGroupIndex = 0;
    int32_t statLevel = 0;
    float statValue = 0; // in 1/10000

    int32_t index() const { return accountJewelStatIndex; }

    bool Used() const { return unused == 0; }

    FIELDS(AccountJewelStatProto, (2, accountJewelStatIndex), (3, unused), (4, accountJewelStatGroupIndex),
           (5, statLevel), (6, statValue))
};
} // namespace TAV::Table::Protocol
