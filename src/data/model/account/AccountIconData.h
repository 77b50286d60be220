#pragma once
#include "data/tables/Fwd.h"

#include <cstdint>
#include <string>

// A profile icon or icon frame that the player owns: its table index and the server's item number.
template <class Row>
class OwnedIconData {
public:
    OwnedIconData(int32_t index, int32_t itemNo) : Index(index), No(itemNo) {}

    // Without a row in the table, these return null and an empty name.
    const Row* TableData() const;
    std::string Name() const;

    int32_t Index;
    int32_t No;

private:
    mutable const Row* m_table = nullptr;
};

using AccountIconData = OwnedIconData<AccountIconProto>;
using AccountIconFrameData = OwnedIconData<AccountIconFrameProto>;
