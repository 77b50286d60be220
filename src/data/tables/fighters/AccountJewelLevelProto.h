#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A level of the account's main jewel and the mastery that unlocks it.
struct AccountJewelLevelProto {
    int32_t accountJewelLevelIndex = 0;
    int32_t unused = 0;
    int32_t statLevel = 0;
    int32_t unlockMasteryTotalLevel = 0;

    int32_t index() const { return accountJewelLevelIndex; }

    bool Used() const { return unused == 0; }

    FIELDS(AccountJewelLevelProto, (2, accountJewelLevelIndex), (3, unused), (4, statLevel),
           (5, unlockMasteryTotalLevel))
};
} // namespace TAV::Table::Protocol
