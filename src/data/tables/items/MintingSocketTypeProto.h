#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// The types that a minted controller's sockets may have. Nothing reads these rows yet.
struct MintingSocketTypeProto {
    int32_t mintingSocketTypeIndex = 0;
    int32_t unused = 0;
    JewelType parent01SocketJewelType{};
    JewelType parent02SocketJewelType{};
    int32_t jewelType01Probability = 0;
    int32_t jewelType02Probability = 0;
    int32_t jewelType03Probability = 0;
    int32_t jewelType04Probability = 0;

    int32_t index() const { return mintingSocketTypeIndex; }

    bool Used() const { return unused == 0; }

    FIELDS(MintingSocketTypeProto, (2, mintingSocketTypeIndex), (3, unused), (4, parent01SocketJewelType),
           (5, parent02SocketJewelType), (6, jewelType01Probability), (7, jewelType02Probability),
           (8, jewelType03Probability), (9, jewelType04Probability))
};
} // namespace TAV::Table::Protocol
