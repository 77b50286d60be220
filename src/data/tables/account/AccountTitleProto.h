#pragma once
#include "data/tables/RowTexts.h"
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A title that the player can wear. Nothing reads order and the conditions for keeping it.
struct AccountTitleProto {
    int32_t accountTitleIndex = 0;
    int32_t unused = 0;
    std::string accountTitleName;
    int32_t order = 0;
    int32_t ownKeepConditionType = 0;
    int32_t ownKeepConditionIndex = 0;
    int32_t ownKeepConditionValue = 0;
    std::string accountTitleDesc;
    std::string substituteString; // tag of what stands for {0} in the texts

    int32_t index() const { return accountTitleIndex; }

    std::string Name() const { return TextWithSubstitute(accountTitleName, substituteString); }

    std::string Desc() const { return TextWithSubstitute(accountTitleDesc, substituteString); }

    FIELDS(AccountTitleProto, (2, accountTitleIndex), (3, unused), (4, accountTitleName), (5, order),
           (6, ownKeepConditionType), (7, ownKeepConditionIndex), (8, ownKeepConditionValue), (9, accountTitleDesc),
           (10, substituteString))
};
} // namespace TAV::Table::Protocol
