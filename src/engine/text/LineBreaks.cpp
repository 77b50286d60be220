#include "engine/text/LineBreaks.h"

#include <memory>
#include <vector>

#include <unicode/brkiter.h>
#include <unicode/uchar.h>
#include <unicode/uscript.h>
#include <unicode/utext.h>
#include <unicode/utf8.h>

namespace engine {
namespace {
// The rules for Japanese serve every language: elsewhere they differ only in that quotation marks need no spaces around
// them. Lines break between phrases, as readers of Japanese and Chinese like it best in short texts. Where a phrase is
// too long for a line, the strict form keeps small kana and the long vowel mark from the start of the next one.
constexpr const char* Rules = "ja@lb=strict;lw=phrase";

std::unique_ptr<icu::BreakIterator> MakeLineIterator()
{
    UErrorCode status = U_ZERO_ERROR;
    return std::unique_ptr<icu::BreakIterator>(icu::BreakIterator::createLineInstance(icu::Locale(Rules), status));
}

bool IsHangul(UChar32 character)
{
    UErrorCode status = U_ZERO_ERROR;
    return uscript_getScript(character, &status) == USCRIPT_HANGUL;
}

// Korean separates its words by spaces, and readers expect them whole. The rules would allow a break at every syllable.
bool SplitsKoreanWord(std::string_view text, int32_t place)
{
    int32_t start = place;
    UChar32 before;
    UChar32 after;
    U8_PREV_OR_FFFD(text.data(), 0, start, before);
    U8_NEXT_OR_FFFD(text.data(), place, int32_t(text.size()), after);
    return u_isalnum(before) && u_isalnum(after) && (IsHangul(before) || IsHangul(after));
}
} // namespace

std::span<const size_t> FindLineBreaks(std::string_view text)
{
    static const std::unique_ptr<icu::BreakIterator> iterator = MakeLineIterator();
    static UText source = UTEXT_INITIALIZER;
    static std::vector<size_t> places;
    places.clear();
    UErrorCode status = U_ZERO_ERROR;
    utext_openUTF8(&source, text.data(), int64_t(text.size()), &status);
    if (!iterator || U_FAILURE(status))
        return {};
    iterator->setText(&source, status);
    for (int32_t place = iterator->next(); place != icu::BreakIterator::DONE; place = iterator->next())
        if (place < int32_t(text.size()) && !SplitsKoreanWord(text, place))
            places.push_back(size_t(place));
    return places;
}
} // namespace engine
