#include "data/tables/SettingValue.h"

#include "core/text/Global.h"
#include "core/text/StringExts.h"
#include "data/tables/ColumnText.h"

namespace TableData {
constinit const SettingValue SettingValue::None{};

SettingValue::SettingValue(std::string_view text)
{
    if (int32_t value = 0; Ombrine::Global::TryParseInt(text, value))
        asInt = value;
    if (float value = 0; Ombrine::Global::TryParseFloat(text, value))
        asFloat = value;
    if (int64_t value = 0; Ombrine::Global::TryParseLong(text, value))
        asLong = value;
    if (double value = 0; Ombrine::Global::TryParseDouble(text, value))
        asDouble = value;

    const std::string_view word = TrimColumn(text);
    if (StringExts::EqualsIgnoreCase(word, "true"))
        asBool = true;
    if (StringExts::EqualsIgnoreCase(word, "false"))
        asBool = false;
}
} // namespace TableData
