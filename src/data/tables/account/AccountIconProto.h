#pragma once
#include "core/ids.h"
#include "data/tables/RowTexts.h"

namespace TAV::Table::Protocol {
// A picture for the player's profile. Nothing reads sortOrder, grade and isLimited.
struct AccountIconProto {
    int32_t accountIconIndex = 0;
    int32_t unused = 0;
    int32_t sortOrder = 0;
    AccountIconGrade grade{};
    int32_t isLimited = 0;
    int32_t isDefault = 0; // 1 = everybody has it
    std::string accountIconImage;
    std::string accountIconName;
    std::string accountIconDesc;
    std::string substituteString; // tag of what stands for {0} in the texts

    int32_t index() const { return accountIconIndex; }

    bool Used() const { return unused == 0; }

    bool IsDefault() const { return isDefault == 1; }

    std::string Name() const { return TextWithSubstitute(accountIconName, substituteString); }

    std::string Desc() const { return TextWithSubstitute(accountIconDesc, substituteString); }

    FIELDS(AccountIconProto, (2, accountIconIndex), (3, unused), (4, sortOrder), (5, grade), (6, isLimited),
           (7, isDefault), (8, accountIconImage), (9, accountIconName), (10, accountIconDesc), (11, substituteString))
};
} // namespace TAV::Table::Protocol
