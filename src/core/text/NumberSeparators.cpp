#include "core/text/NumberSeparators.h"

#include "core/text/Global.h"
#include "engine/base/Reset.h"

#include <unicode/dcfmtsym.h>
#include <unicode/regex.h>
#include <unicode/uchar.h>

namespace core {
NumberSeparators NumberSeparators::ForPlayer;

static const bool s_resetsSeparators = engine::OnReset([] { NumberSeparators::ForPlayer = {}; }, /*forTestsOnly=*/true);

NumberSeparators NumberSeparators::Of(const std::string& language)
{
    // Most who play in Spanish live in Latin America, where numbers differ from those in Spain. ICU doesn't know "tc",
    // and would take the machine's language for it.
    const icu::Locale locale(language == "es" ? "es_419" : language == "tc" ? "zh_tw" : language.c_str());
    UErrorCode status = U_ZERO_ERROR;
    const icu::DecimalFormatSymbols symbols(locale, status);
    const icu::UnicodeString decimal = symbols.getSymbol(icu::DecimalFormatSymbols::kDecimalSeparatorSymbol);
    const icu::UnicodeString group = symbols.getSymbol(icu::DecimalFormatSymbols::kGroupingSeparatorSymbol);

    // A wide space would make two numbers of one. No line breaks at the narrow one.
    constexpr std::string_view NarrowSpace = "\u202F";
    const bool isSpace = u_isUWhiteSpace(group[0]);
    return {.decimal = decimal == u',' ? ',' : '.', .group = isSpace ? NarrowSpace : group == u'.' ? "." : ","};
}

// Japanese input methods write wide digits and signs, and Thai keyboards have digits of their own.
static char16_t AsciiOf(char16_t typed)
{
    constexpr char16_t FirstWide = u'！';
    constexpr char16_t LastWide = u'～';
    if (const int32_t digit = u_charDigitValue(typed); digit >= 0)
        return char16_t(u'0' + digit);
    return typed >= FirstWide && typed <= LastWide ? char16_t(typed - FirstWide + u'!') : typed;
}

std::optional<int32_t> ReadTypedNumber(std::string_view typed)
{
    icu::UnicodeString text = icu::UnicodeString::fromUTF8(typed);
    for (int32_t i = 0; i < text.length(); ++i)
        text.setCharAt(i, AsciiOf(text[i]));

    UErrorCode status = U_ZERO_ERROR;
    // The 0 of a field may still stand in front.
    icu::RegexMatcher grouped(uR"(\s*[-+]?0*[1-9]\d{0,2}(?:([.,'’\p{Z}])\d{3})(\1\d{3})*\s*)", text, 0, status);
    if (grouped.matches(status)) {
        // One point or comma may stand before decimals, unless it separates groups in the language.
        const icu::UnicodeString separator = grouped.group(1, status);
        const bool isRepeated = grouped.start(2, status) >= 0;
        const bool mayBeDecimal = separator == u'.' || separator == u',';
        if (mayBeDecimal && !isRepeated && separator != icu::UnicodeString::fromUTF8(NumberSeparators::ForPlayer.group))
            return {};
        text.findAndReplace(separator, {});
    }
    std::string plain;
    int32_t number = 0;
    if (!Ombrine::Global::TryParseInt(text.toUTF8String(plain), number))
        return {};
    return number;
}
} // namespace core
