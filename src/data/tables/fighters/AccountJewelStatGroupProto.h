#pragma once
#include "core/ids.h"
#include "core/ids/goods.h"
#include "core/text/StringEnum.h"

template <>
inline constexpr auto StringValues<AccountJewelStatType> = Values<AccountJewelStatType>({
    {AccountJewelStatType::Attack, "System.AccountJewel_statType01.Name"},
    {AccountJewelStatType::Defence, "System.AccountJewel_statType02.Name"},
    {AccountJewelStatType::HP, "System.AccountJewel_statType03.Name"},
});

namespace TAV::Table::Protocol {
// A kind of account jewel. Nothing reads thumbnail and nameTag.
struct AccountJewelStatGroupProto {
    int32_t accountJewelMainIndex = 0;
    int32_t unused = 0;
    AccountJewelStatType statType{};
    std::string thumbnail;
    std::string statNameString;
    int32_t accountJewelStatGroup = 0;
    std::string nameTag;

    int32_t index() const { return accountJewelMainIndex; }

    bool Used() const { return unused == 0; }

    // Describes the stat with its name and the given value.
    std::string Desc(float statValue) const;

    FIELDS(AccountJewelStatGroupProto, (2, accountJewelMainIndex), (3, unused), (5, statType), (6, thumbnail),
           (7, statNameString), (8, accountJewelStatGroup), (9, nameTag))
};
} // namespace TAV::Table::Protocol
