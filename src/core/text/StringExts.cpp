#include "core/text/StringExts.h"

#include "core/text/Global.h"

#include <bit>

#include <unicode/uchar.h>
#include <unicode/unistr.h>
#include <unicode/utf16.h>
#include <unicode/utf8.h>

// The next character in upper case. No foreign letter becomes an ASCII one: a dotless i is no I.
static UChar32 NextUpper(std::string_view text, size_t& at)
{
    const char first = text[at];
    if (static_cast<uint8_t>(first) < 0x80) {
        ++at;
        return first >= 'a' && first <= 'z' ? first - 32 : first;
    }
    UChar32 character = 0;
    U8_NEXT_OR_FFFD(text.data(), at, text.size(), character);
    const UChar32 upper = u_toupper(character);
    return upper < 0x80 ? character : upper;
}

bool StringExts::EqualsIgnoreCase(std::optional<std::string_view> a, std::optional<std::string_view> b)
{
    if (!a || !b)
        return a.has_value() == b.has_value();
    return CompareToIgnoreCase(*a, *b) == 0;
}

int32_t StringExts::CompareToIgnoreCase(std::string_view a, std::string_view b)
{
    size_t atA = 0, atB = 0;
    while (atA < a.size() && atB < b.size()) {
        const int32_t difference = NextUpper(a, atA) - NextUpper(b, atB);
        if (difference != 0)
            return difference;
    }
    return (atA < a.size()) - (atB < b.size());
}

bool StringExts::ContainsIgnoreCase(std::string_view source, std::string_view value)
{
    const auto standsAt = [&](size_t atSource) {
        for (size_t atValue = 0; atValue < value.size();)
            if (atSource >= source.size() || NextUpper(source, atSource) != NextUpper(value, atValue))
                return false;
        return true;
    };
    for (size_t start = 0; start < source.size(); NextUpper(source, start))
        if (standsAt(start))
            return true;
    return value.empty();
}

namespace {
// The Marvin32 hash.
struct Marvin {
    uint32_t a = 12874512, b = 0;

    void Mix(uint32_t word)
    {
        a += word;
        b ^= a;
        a = std::rotl(a, 20) + b;
        b = std::rotl(b, 9) ^ a;
        a = std::rotl(a, 27) + b;
        b = std::rotl(b, 19);
    }
};
} // namespace

std::string StringExts::ToCanonicalizedPath(std::string_view path)
{
    std::string lower(path);
    for (char& c : lower)
        if (c >= 'A' && c <= 'Z')
            c += 32;
    return lower;
}

std::vector<int32_t> StringExts::SplitToIntList(std::string_view list, std::string_view separator)
{
    std::string trimmed; // also of the wide blanks that Asian keyboards give
    icu::UnicodeString::fromUTF8(list).trim().toUTF8String(trimmed);
    std::string_view text = trimmed;
    std::vector<int32_t> numbers;
    while (true) {
        const size_t end = separator.empty() ? text.npos : text.find(separator);
        int32_t number = 0;
        if (Ombrine::Global::TryParseInt(text.substr(0, end), number))
            numbers.push_back(number);
        if (end == text.npos)
            return numbers;
        text.remove_prefix(end + separator.size());
    }
}

// --- Nothing calls these yet ---

// Hashes the text's UTF-16 form in upper case, two units at a time.
int32_t StringExts::GetCaseInsensitiveHashCode(std::string_view text)
{
    if (text.empty())
        return 371857150;
    Marvin hash;
    uint32_t first = 0;
    bool hasFirst = false;
    const auto add = [&](uint32_t unit) {
        if (hasFirst)
            hash.Mix(first | unit << 16);
        first = unit;
        hasFirst = !hasFirst;
    };
    for (size_t at = 0; at < text.size();) {
        const size_t start = at;
        UChar32 character = NextUpper(text, at);
        if (character < 0x10000) {
            add(static_cast<uint32_t>(character));
            continue;
        }
        at = start; // two units, and they have no upper case
        U8_NEXT_OR_FFFD(text.data(), at, text.size(), character);
        add(U16_LEAD(character));
        add(U16_TRAIL(character));
    }
    hash.Mix(hasFirst ? 0x800000 | first : 0x80); // an end mark behind what is left
    hash.Mix(0);
    return static_cast<int32_t>(hash.a ^ hash.b);
}
