#include "data/tables/ProhibitedBaseTable.h"

#include "assets/DownloadManager.h"
#include "core/text/StringExts.h"
#include "data/tables/ColumnText.h"

#include <unicode/uchar.h>
#include <unicode/unistr.h>
#include <unicode/utf8.h>

namespace TableData {
bool WordTests::IsBlank(char32_t character)
{
    return character == U' ' || character == U'\u3000' || character == U'\r' || character == U'\n';
}

bool WordTests::StartsWithMark(std::string_view text)
{
    const UChar32 first = icu::UnicodeString::fromUTF8(text).char32At(0);
    return U_GET_GC_MASK(first) & U_GC_M_MASK;
}

std::string WordTests::Filter(std::string_view text, const std::function<bool(char32_t)>& keeps)
{
    std::string kept;
    for (size_t at = 0; at < text.size();) {
        const size_t start = at;
        UChar32 character = 0;
        U8_NEXT_OR_FFFD(text.data(), at, text.size(), character);
        if (keeps(static_cast<char32_t>(character)))
            kept += text.substr(start, at - start);
    }
    return kept;
}

bool WordTests::CheckIncludeWordSame(std::string_view text, std::string_view word)
{
    return std::ranges::any_of(SplitColumn(text, m_separator), [&](std::string_view part) {
        return !part.empty() && StringExts::ContainsIgnoreCase(part, word);
    });
}

bool WordTests::CheckEqualsWordExact(std::string_view text, std::string_view word)
{
    return std::ranges::any_of(SplitColumn(text, m_separator), [&](std::string_view part) {
        return !part.empty() && StringExts::EqualsIgnoreCase(part, word);
    });
}

std::string WordTests::ListFolder()
{
    return DownloadManager::GetProhibitedTablePath();
}

// --- Nothing calls these yet ---

std::string WordTests::TextSanitize(std::string_view text, bool allowSpace)
{
    return Filter(text, [&](char32_t character) { return allowSpace || !IsBlank(character); });
}
} // namespace TableData
