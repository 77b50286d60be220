#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A little picture for chats. Nothing reads these rows yet.
struct EmoticonProto {
    int32_t emoticonIndex = 0;
    int32_t unused = 0;
    int32_t sortOrder = 0;
    std::string emoticonName;
    std::string atlasName;
    std::string thumbnail;

    FIELDS(EmoticonProto, (2, emoticonIndex), (3, unused), (4, sortOrder), (5, emoticonName), (6, atlasName),
           (7, thumbnail))
};
} // namespace TAV::Table::Protocol
