#include "data/tables/items/InventoryTabProto.h"

#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
// --- Nothing calls these yet ---

std::string InventoryTabProto::TabName() const
{
    return FormatTag(tabName);
}
} // namespace TAV::Table::Protocol
