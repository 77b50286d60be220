#include "data/tables/ColumnText.h"

#include "core/text/Global.h"

namespace TableData {
std::vector<std::string_view> SplitColumn(std::string_view text, char separator)
{
    std::vector<std::string_view> pieces;
    while (true) {
        const size_t end = text.find(separator);
        pieces.push_back(text.substr(0, end));
        if (end == text.npos)
            return pieces;
        text.remove_prefix(end + 1);
    }
}

std::string_view TrimColumn(std::string_view text)
{
    const auto isWhite = [](char c) { return c == ' ' || (c >= '\t' && c <= '\r'); };
    while (!text.empty() && isWhite(text.front()))
        text.remove_prefix(1);
    while (!text.empty() && isWhite(text.back()))
        text.remove_suffix(1);
    return text;
}

int32_t IntOrZero(std::string_view text)
{
    int32_t value = 0;
    Ombrine::Global::TryParseInt(text, value);
    return value;
}
} // namespace TableData
