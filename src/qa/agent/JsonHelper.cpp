#include "qa/agent/JsonHelper.h"

#include <nlohmann/json.hpp>
#include <unicode/unistr.h>

namespace {
struct AgentJsonWriter {
    static constexpr int32_t MaxDepth = 100;

    std::string_view comma;
    std::string_view colon;
    bool isAsciiOnly = false;
    std::string text;

    void WriteDouble(double number)
    {
        const std::string digits = fmt::format("{:.15G}", std::isfinite(number) ? number : 0.0);
        text += digits;
        if (digits.find_first_of(".E") == std::string::npos)
            text += ".0";
    }

    void WriteCharacter(char16_t unit)
    {
        constexpr std::u16string_view Escaped = u"\"\\\n\r\t\f\b";
        constexpr std::string_view Letters = "\"\\nrtfb";
        const size_t escape = Escaped.find(unit);
        if (escape != Escaped.npos)
            text += {'\\', Letters[escape]};
        else if (unit < 0x20 || (isAsciiOnly && unit > 0x7E))
            text += fmt::format("\\u{:04X}", static_cast<int32_t>(unit));
        else
            text += static_cast<char>(unit);
    }

    void WriteString(const std::string& string)
    {
        text += '"';
        if (isAsciiOnly) {
            const icu::UnicodeString units = icu::UnicodeString::fromUTF8(string);
            for (int32_t i = 0; i < units.length(); ++i)
                WriteCharacter(units[i]);
        } else {
            for (const unsigned char byte : string)
                WriteCharacter(byte);
        }
        text += '"';
    }

    void WriteContainer(const Json& container, int32_t depth)
    {
        text += container.is_object() ? '{' : '[';
        for (auto member = container.begin(); member != container.end(); ++member) {
            if (member != container.begin())
                text += comma;
            if (container.is_object()) {
                WriteString(member.key());
                text += colon;
            }
            Write(member.value(), depth + 1);
        }
        text += container.is_object() ? '}' : ']';
    }

    void Write(const Json& value, int32_t depth)
    {
        if (depth > MaxDepth)
            throw std::length_error(fmt::format("Max allowed object depth reached while trying to export from type {0}",
                                                value.type_name()));
        if (value.is_structured())
            WriteContainer(value, depth);
        else if (value.is_string())
            WriteString(value.get_ref<const std::string&>());
        else if (value.is_number_float())
            WriteDouble(value.get<double>());
        else
            text += value.dump();
    }
};
} // namespace

namespace Oru::Helpers {
std::string JsonHelper::Compact(const Json& value)
{
    AgentJsonWriter writer{.comma = ",", .colon = ":", .isAsciiOnly = true};
    writer.Write(value, 1);
    return std::move(writer.text);
}

std::string JsonHelper::Spaced(const Json& value)
{
    AgentJsonWriter writer{.comma = ", ", .colon = ": "};
    writer.Write(value, 1);
    return std::move(writer.text);
}
} // namespace Oru::Helpers
