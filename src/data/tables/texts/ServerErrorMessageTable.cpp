#include "data/tables/texts/ServerErrorMessageTable.h"

#include "core/text/StringFormatter.h"
#include "data/tables/texts/StringTable.h"

namespace TableData {
std::string ServerErrorMessageTable::GetMessage(int32_t resultCode)
{
    const Row* row = Find(resultCode);
    if (!row)
        return {};
    const std::optional<std::string> format =
        StringTable::ByTagOrDefault(row->serverErrorMessageStringTag, std::nullopt);
    return StringFormatter::Format(format.value_or(StringTable::ByTag("System.ClientCode.NetworkErrorCode21.Name")),
                                   {resultCode});
}
} // namespace TableData
