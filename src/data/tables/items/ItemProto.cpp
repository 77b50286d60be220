#include "data/tables/items/ItemProto.h"

#include "core/ids/goods.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/tables/fighters/CharacterTable.h"
#include "data/tables/texts/StringProvider.h"

namespace TAV::Table::Protocol {
std::string ItemProto::szThumbNailPath() const
{
    return StringDefine::GetResourcePathByCountry(thumbnail);
}

std::string ItemProto::name() const
{
    StringProvider::Instance().SetItemData(this);
    return FormatTag(itemNameTag);
}

std::string ItemProto::description() const
{
    StringProvider::Instance().SetItemData(this);
    std::string text = FormatTag(itemDescriptionTag);
    if (useImmediately == ItemUseType::AutoUse)
        text += "\n" + StringFormatter::ByTag("System.UseItemImmediately.UiText01.Name");
    return text;
}

// --- Nothing calls these yet ---

std::string ItemProto::typeName() const
{
    return FormatTag(itemTypeTag);
}

int32_t ItemProto::TradeGrade() const
{
    const CharacterProto* fighter = characterIndex != 0 ? TableData::CharacterTable::Find(characterIndex) : nullptr;
    return fighter ? fighter->frameGrade : tradeGrade;
}
} // namespace TAV::Table::Protocol
