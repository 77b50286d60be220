#include "engine/system/KeyboardLayout.h"

#include "engine/base/Reset.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include <unicode/uchar.h>
#include <unicode/utf8.h>

namespace engine {
static KeyboardLayout s_layout;
static const bool s_resetsLayout = OnReset([] { s_layout = {}; }, /*forTestsOnly=*/true);

Event<> KeyboardLayout::changed;

const KeyboardLayout& KeyboardLayout::Current()
{
    return s_layout;
}

void KeyboardLayout::Put(KeyboardLayout layout)
{
    if (std::exchange(s_layout, std::move(layout)).written != s_layout.written)
        changed.Raise();
}

bool KeyboardLayout::WritesLatin() const
{
    const auto found = written.find(Key('s'));
    return found != written.end() && found->second < 0x80;
}

std::string KeyboardLayout::LabelOf(Key key) const
{
    const auto found = written.find(key);
    if (found == written.end() || !WritesLatin())
        return {};
    const auto writes = [&](char32_t letter) {
        return std::ranges::count(written, letter, &std::pair<const Key, char32_t>::second) > 0;
    };
    // Turkish has an i without a dot, whose capital is I, and one whose capital keeps its dot.
    const bool isDotted = found->second == U'i' && writes(U'ı');
    const UChar32 label = isDotted ? U'İ' : u_toupper(found->second);
    char bytes[U8_MAX_LENGTH];
    int32_t length = 0;
    U8_APPEND_UNSAFE(bytes, length, label);
    return {bytes, size_t(length)};
}

std::optional<Key> KeyboardLayout::FindWrittenBy(Key key) const
{
    const auto found = written.find(key);
    const bool isLetter = key >= Key::A && key <= Key::Z;
    if (found == written.end() || found->second >= 0x80 || (isLetter && !WritesLatin()))
        return {};
    const auto named = Key(found->second);
    return std::ranges::binary_search(Input::AllKeys(), named) ? std::optional(named) : std::nullopt;
}

Key KeyboardLayout::WrittenBy(Key key) const
{
    return FindWrittenBy(key).value_or(key);
}

Key KeyboardLayout::PlaceOf(Key wanted) const
{
    const auto writesWanted = [&](Key key) { return FindWrittenBy(key) == wanted; };
    if (writesWanted(wanted))
        return wanted;
    const auto keys = written | std::views::keys;
    if (const auto found = std::ranges::find_if(keys, writesWanted); found != keys.end())
        return *found;
    return FindWrittenBy(wanted) ? Key::None : wanted;
}
} // namespace engine
