#include "data/tables/items/ItemProto.h"

#include "core/diagnostics/NotBuilt.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
std::string ItemProto::szThumbNailPath() const
{
    return StringDefine::GetResourcePathByCountry(thumbnail);
}

std::string ItemProto::typeName() const
{
    return FormatTag(itemTypeTag);
}

std::string ItemProto::name() const
{
    return FormatTag(itemNameTag);
}

std::string ItemProto::description() const
{
    std::string text = FormatTag(itemDescriptionTag);
    if (useImmediately == ItemUseType::AutoUse)
        text += "\n" + StringFormatter::ByTag("System.UseItemImmediately.UiText01.Name");
    return text;
}

int32_t ItemProto::TradeGrade() const
{
    return NotBuilt("ItemProto::TradeGrade", tradeGrade);
}
} // namespace TAV::Table::Protocol
