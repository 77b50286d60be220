#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A currency: its name, its pictures, and where to get more. Nothing reads order and moveTargetListUse.
struct CurrencyProto {
    int32_t currencyIndex = 0; // a CurrencyType
    int32_t unused = 0;
    int32_t order = 0;
    std::string currencyName;
    std::string currencyDesc;
    std::string moveTargetListUse;
    std::string moveTargetListCharge;
    std::string currencyIcon;
    std::string currencyIconSmall; // in Atlas_Common

    int32_t index() const { return currencyIndex; }

    std::string Name() const;
    std::string Desc() const;

    FIELDS(CurrencyProto, (2, currencyIndex), (3, unused), (4, order), (5, currencyName), (6, currencyDesc),
           (7, moveTargetListUse), (8, moveTargetListCharge), (9, currencyIcon), (10, currencyIconSmall))
};
} // namespace TAV::Table::Protocol
