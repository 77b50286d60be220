#include "data/tables/items/InventoryCategoryProto.h"

#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
// --- Nothing calls these yet ---

std::string InventoryCategoryProto::InventoryCategoryNameTag() const
{
    return FormatTag(inventoryCategoryNameTag);
}
} // namespace TAV::Table::Protocol
