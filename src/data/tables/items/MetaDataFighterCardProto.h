#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// How a fighter card is described as a token. Nothing reads these rows yet.
struct MetaDataFighterCardProto {
    int32_t metaDataFighterCardIndex = 0;
    int32_t unused = 0;
    int32_t fighterCardIndex = 0;
    int32_t fighterCardGradeIndex = 0;
    std::string metaName;
    std::string metaDesc;

    FIELDS(MetaDataFighterCardProto, (2, metaDataFighterCardIndex), (3, unused), (4, fighterCardIndex),
           (5, fighterCardGradeIndex), (6, metaName), (7, metaDesc))
};
} // namespace TAV::Table::Protocol
