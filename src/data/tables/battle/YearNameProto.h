#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A series that fighters come from. Nothing reads these rows yet.
struct YearNameProto {
    int32_t yearNameIndex = 0;
    std::string yearNameStringTag;
    int32_t yearCollectionIndex = 0;
    std::string yearNameIconSmall;
    std::string yearNameIconBig;
    int32_t unused = 0;

    FIELDS(YearNameProto, (2, yearNameIndex), (3, yearNameStringTag), (4, yearCollectionIndex), (7, yearNameIconSmall),
           (8, yearNameIconBig), (9, unused))
};
} // namespace TAV::Table::Protocol
