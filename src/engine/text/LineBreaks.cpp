#include "engine/text/LineBreaks.h"

#include <memory>
#include <vector>

#include <unicode/brkiter.h>
#include <unicode/uchar.h>
#include <unicode/uscript.h>
#include <unicode/utext.h>
#include <unicode/utf8.h>

namespace engine {
// The rules for Japanese serve every language: elsewhere they differ only in that quotation marks need no spaces around
// them. Lines break between phrases of Japanese and words of Chinese, as readers like it best in short texts. Where one
// is too long for a line, the strict form keeps small kana and the long vowel mark from the start of the next.
static constexpr const char* Rules = "ja@lb=strict;lw=phrase";

static std::unique_ptr<icu::BreakIterator> MakeLineIterator()
{
    UErrorCode status = U_ZERO_ERROR;
    return std::unique_ptr<icu::BreakIterator>(icu::BreakIterator::createLineInstance(icu::Locale(Rules), status));
}

static bool IsOf(UScriptCode script, UChar32 character)
{
    UErrorCode status = U_ZERO_ERROR;
    return uscript_getScript(character, &status) == script;
}

// Chinese has no kana.
static bool IsJapanese(std::string_view text)
{
    for (int32_t at = 0; at < int32_t(text.size());) {
        UChar32 character;
        U8_NEXT_OR_FFFD(text.data(), at, int32_t(text.size()), character);
        if (IsOf(USCRIPT_HIRAGANA, character) || IsOf(USCRIPT_KATAKANA, character))
            return true;
    }
    return false;
}

// Thai words are found by a dictionary, which lacks loan words and splits them: "แร|งก์", "แอ็|กชัน". But none ends with
// the sign of a short vowel, except "ก็", and none begins with a syllable's end, which "์" silences.
static bool SplitsThaiSyllable(std::string_view word, std::string_view rest)
{
    constexpr size_t Letter = 3; // bytes
    const size_t silencer = rest.substr(0, 3 * Letter).find("์");
    return (word.ends_with("็") && word != "ก็") || silencer == Letter || silencer == 2 * Letter;
}

// The rules also offer places where readers expect no new line. `word` is what lies between the last place and this
// one, and `rest` is the text behind it.
static bool BelongTogether(std::string_view word, std::string_view rest, bool isJapanese)
{
    int32_t wordEnd = int32_t(word.size());
    int32_t restBegin = 0;
    UChar32 before;
    UChar32 after;
    U8_PREV_OR_FFFD(word.data(), 0, wordEnd, before);
    U8_NEXT_OR_FFFD(rest.data(), restBegin, int32_t(rest.size()), after);

    // Korean separates its words by spaces. The rules would allow a break at every syllable, and newer ones also
    // between a quotation mark and the particle behind it.
    if (IsOf(USCRIPT_HANGUL, before) || IsOf(USCRIPT_HANGUL, after))
        return (u_isalnum(before) || u_hasBinaryProperty(before, UCHAR_QUOTATION_MARK)) && u_isalnum(after);

    // Japanese endings stay with their word, as in "使い|ましょう", and particles with a name. So a hiragana begins a
    // line only after punctuation or a particle.
    constexpr std::u32string_view PhraseEnds = U" \n　、。，！？!?…：がをにはもでへてら";
    if (IsOf(USCRIPT_HIRAGANA, after))
        return PhraseEnds.find(char32_t(before)) == PhraseEnds.npos;

    // So do the parts of a Japanese compound, as in "必殺|技", and the polite "お" and "ご" before a word.
    if (IsOf(USCRIPT_HAN, after))
        return before == U'お' || before == U'ご' || (isJapanese && IsOf(USCRIPT_HAN, before));

    // French has spaces within its quotation marks, and German has one before an ellipsis.
    if (word.ends_with("« ") || after == U'»' || after == U'…')
        return true;

    // In Thai, these make a noun of the word after them, such as "นักสู้", a fighter.
    if (word == "ความ" || word == "นัก" || word == "ผู้" || word == "คู่")
        return true;

    // A dash between two words stays with the first, and one that opens an aside has no space behind it.
    return rest.starts_with("— ") || SplitsThaiSyllable(word, rest);
}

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
    const bool isJapanese = IsJapanese(text);
    size_t last = 0;
    for (int32_t next = iterator->next(); next != icu::BreakIterator::DONE; next = iterator->next()) {
        const auto place = size_t(next);
        if (place < text.size() && !BelongTogether(text.substr(last, place - last), text.substr(place), isJapanese))
            places.push_back(place);
        last = place;
    }
    return places;
}
} // namespace engine
