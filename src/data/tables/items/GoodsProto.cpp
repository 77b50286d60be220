#include "data/tables/items/GoodsProto.h"

#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
std::string GoodsProto::Name() const
{
    return FormatTag(goodsNameTag);
}

std::string GoodsProto::Description() const
{
    return FormatTag(goodsDescTag);
}
} // namespace TAV::Table::Protocol
