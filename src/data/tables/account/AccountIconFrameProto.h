#pragma once
#include "core/ids.h"
#include "data/tables/RowTexts.h"

namespace TAV::Table::Protocol {
// A frame around the player's profile picture. Nothing reads sortOrder, grade, isLimited, frameType and frameValue.
struct AccountIconFrameProto {
    int32_t accountIconFrameIndex = 0;
    int32_t unused = 0;
    int32_t sortOrder = 0;
    AccountIconGrade grade{};
    int32_t frameType = 0;
    int32_t frameValue = 0;
    std::string accountIconFrameImage;
    std::string accountIconFrameBG;
    int32_t isLimited = 0;
    int32_t isDefault = 0; // 1 = everybody has it
    std::string accountIconFrameName;
    std::string accountIconFrameDesc;
    std::string substituteString; // tag of what stands for {0} in the texts

    int32_t index() const { return accountIconFrameIndex; }

    bool Used() const { return unused == 0; }

    bool IsDefault() const { return isDefault == 1; }

    std::string Name() const { return TextWithSubstitute(accountIconFrameName, substituteString); }

    std::string Desc() const { return TextWithSubstitute(accountIconFrameDesc, substituteString); }

    FIELDS(AccountIconFrameProto, (2, accountIconFrameIndex), (3, unused), (4, sortOrder), (5, grade), (6, frameType),
           (7, frameValue), (8, accountIconFrameImage), (9, accountIconFrameBG), (10, isLimited), (11, isDefault),
           (12, accountIconFrameName), (13, accountIconFrameDesc), (14, substituteString))
};
} // namespace TAV::Table::Protocol
