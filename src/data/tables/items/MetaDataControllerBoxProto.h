#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// How a controller box is described as a token. Nothing reads these rows yet.
struct MetaDataControllerBoxProto {
    int32_t metaDataControllerBoxIndex = 0;
    int32_t unused = 0;
    int32_t season = 0;
    std::string metaNameModifier;
    std::string metaSeason;

    FIELDS(MetaDataControllerBoxProto, (2, metaDataControllerBoxIndex), (3, unused), (4, season), (5, metaNameModifier),
           (6, metaSeason))
};
} // namespace TAV::Table::Protocol
