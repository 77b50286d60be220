#include "data/tables/shop/GachaMainProto.h"

#include "core/text/Global.h"
#include "core/text/StringExts.h"
#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
std::string GachaMainProto::Name() const
{
    return FormatTag(nameTag);
}

std::string GachaMainProto::Desc() const
{
    return FormatTag(descTag);
}

std::string GachaMainProto::ButtonName() const
{
    return FormatTag(buttonString);
}

std::vector<int32_t> GachaMainProto::LineUpGroupList() const
{
    return StringExts::SplitToIntList(normalGoodsGroup, ",");
}

// --- Nothing calls these yet ---

int32_t GachaMainProto::TokenIndex() const
{
    int32_t token = 0;
    Ombrine::Global::TryParseInt(useTokenIndex, token);
    return token;
}
} // namespace TAV::Table::Protocol
