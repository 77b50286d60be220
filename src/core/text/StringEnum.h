#pragma once
#include "core/ids.h"
#include "core/text/StringFormatter.h"

#include <utility>

// The texts that the members of an enumeration bear: tags of names, ids of other services. Who uses them lists them:
//     template <> inline constexpr auto StringValues<FrameGrade> = Values<FrameGrade>({{FrameGrade::Gold,
//     "System.FrameGrade.Gold"}});
template <class E>
struct StringValue {
    E member;
    std::string_view text;
};

template <class E, size_t N>
constexpr std::array<StringValue<E>, N> Values(const StringValue<E> (&values)[N])
{
    return std::to_array(values);
}
template <class E>
inline constexpr std::array<StringValue<E>, 0> StringValues{};

template <>
inline constexpr auto StringValues<eGameResult> = Values<eGameResult>({
    {eGameResult::Win, "System.TeamEvent.EventEnd_3.Name"},
    {eGameResult::Lose, "System.TeamEvent.EventEnd_4.Name"},
    {eGameResult::Draw, "System.TeamEvent.EventEnd_5.Name"},
});

struct StringEnum {
    // Empty for a member without one. With `useTag` it is a tag, and the answer what that says in the player's
    // language.
    template <class E>
    static std::string GetStringValue(E member, bool useTag)
    {
        for (const StringValue<E>& each : StringValues<E>)
            if (each.member == member)
                return useTag ? StringFormatter::FormatTag(each.text) : std::string(each.text);
        return {};
    }
};
