#include "engine/math/Palette.h"

#include <algorithm>
#include <charconv>

namespace engine {
std::optional<Color> palette::Parse(std::string_view text)
{
    struct Entry {
        std::string_view name;
        Color color;
    };

    static constexpr Entry Entries[] = {
        {"ink", Ink},   {"night", Night}, {"panel", Panel}, {"raised", Raised}, {"muted", Muted},   {"paper", Paper},
        {"gold", Gold}, {"blue", Blue},   {"red", Red},     {"green", Green},   {"violet", Violet},
    };
    const size_t slash = text.find('/');
    const Entry* entry = std::ranges::find(Entries, text.substr(0, slash), &Entry::name);
    if (entry == std::end(Entries))
        return ParseColor(text);
    if (slash == text.npos)
        return entry->color;

    uint32_t percent = 0;
    const char* end = text.data() + text.size();
    const auto [last, error] = std::from_chars(text.data() + slash + 1, end, percent);
    if (error != std::errc() || last != end || percent > 100)
        return {};
    return Faded(entry->color, percent / 100.0f);
}
} // namespace engine
