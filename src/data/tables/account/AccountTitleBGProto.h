#pragma once
#include "data/tables/RowTexts.h"
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A background for the player's title. Nothing reads order and the conditions for keeping it.
struct AccountTitleBGProto {
    int32_t accountTitleBGIndex = 0;
    int32_t unused = 0;
    std::string accountTitleBGImage;
    int32_t order = 0;
    int32_t ownKeepConditionType = 0;
    int32_t ownKeepConditionIndex = 0;
    int32_t ownKeepConditionValue = 0;
    std::string accountTitleBGName;
    std::string accountTitleBGDesc;
    std::string substituteString; // tag of what stands for {0} in the texts

    int32_t index() const { return accountTitleBGIndex; }

    std::string Name() const { return TextWithSubstitute(accountTitleBGName, substituteString); }

    std::string Desc() const { return TextWithSubstitute(accountTitleBGDesc, substituteString); }

    FIELDS(AccountTitleBGProto, (2, accountTitleBGIndex), (3, unused), (4, accountTitleBGImage), (5, order),
           (6, ownKeepConditionType), (7, ownKeepConditionIndex), (8, ownKeepConditionValue), (9, accountTitleBGName),
           (10, accountTitleBGDesc), (11, substituteString))
};
} // namespace TAV::Table::Protocol
