#pragma once
#include "core/ids.h"
#include "core/ids/account.h"
#include "core/text/StringFormatter.h"

#include <utility>

// Pairs an enumerator with its string, such as the tag of its display name or its id in another service.
template <class E>
struct StringValue {
    E member;
    std::string_view text;
};

// Builds the array for a specialisation of StringValues.
template <class E, size_t N>
constexpr std::array<StringValue<E>, N> Values(const StringValue<E> (&values)[N])
{
    return std::to_array(values);
}

// The strings of the enumeration E. The list is empty unless it is specialised, as it is for eGameResult. A
// specialisation must be declared before GetStringValue is used with its enumeration.
template <class E>
inline constexpr std::array<StringValue<E>, 0> StringValues{};

template <>
inline constexpr auto StringValues<eGameResult> = Values<eGameResult>({
    {eGameResult::Win, "System.TeamEvent.EventEnd_3.Name"},
    {eGameResult::Lose, "System.TeamEvent.EventEnd_4.Name"},
    {eGameResult::Draw, "System.TeamEvent.EventEnd_5.Name"},
});

// Looks up the strings that StringValues lists for enumerators.
struct StringEnum {
    // Returns the enumerator's string, or an empty string when it has none. With `useTag`, treats the string as a tag
    // and returns its text in the player's language.
    template <class E>
    static std::string GetStringValue(E member, bool useTag)
    {
        for (const StringValue<E>& each : StringValues<E>)
            if (each.member == member)
                return useTag ? StringFormatter::FormatTag(each.text) : std::string(each.text);
        return {};
    }
};
