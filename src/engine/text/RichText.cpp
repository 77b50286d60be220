#include "engine/text/RichText.h"

#include "engine/math/Palette.h"

#include <charconv>

namespace engine {
namespace {
float NumberIn(std::string_view text)
{
    float number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

// The tags that are open, innermost last.
struct OpenTags {
    struct Tag {
        std::string_view name;
        TextStyle before;
    };

    TextStyle now;
    std::vector<Tag> open;

    bool Begin(std::string_view name, std::string_view value)
    {
        TextStyle next = now;
        if (name == "b" && value.empty())
            next.isBold = true;
        else if (name == "color") {
            if (const auto color = palette::Parse(value))
                next.color = color;
        } else if (name == "size" && NumberIn(value) >= 1 && NumberIn(value) < 1000)
            next.size = NumberIn(value);
        else
            return false;
        open.push_back({name, now});
        now = next;
        return true;
    }

    bool End(std::string_view name)
    {
        if (name != "b" && name != "color" && name != "size")
            return false;
        if (open.empty() || open.back().name != name)
            return true; // closes nothing, but is no text either
        now = open.back().before;
        open.pop_back();
        return true;
    }

    // The length of the tag at the start of `text`; 0 for anything else.
    size_t Read(std::string_view text)
    {
        constexpr size_t Longest = 40;
        const size_t end = text.substr(0, Longest).find('>');
        if (text.size() < 3 || text[0] != '<' || end == std::string_view::npos)
            return 0;
        const std::string_view tag = text.substr(1, end - 1);
        const size_t equals = std::min(tag.find('='), tag.size());
        const bool isTag = tag.starts_with('/')
                               ? End(tag.substr(1))
                               : Begin(tag.substr(0, equals), tag.substr(std::min(equals + 1, tag.size())));
        return isTag ? end + 1 : 0;
    }
};
} // namespace

void ReadRichText(std::string_view text, float size, TagHandling tags, StyledText& styled)
{
    styled.characters.clear();
    styled.runs.assign(1, {0, {size}});
    OpenTags open{{size}};
    for (size_t at = 0; at < text.size();) {
        const size_t tag = tags == TagHandling::Obey && text[at] == '<' ? open.Read(text.substr(at)) : 0;
        if (tag > 0)
            styled.runs.push_back({styled.characters.size(), open.now});
        else if (text[at] != '\r')
            styled.characters += text[at];
        at += std::max<size_t>(tag, 1);
    }
}
} // namespace engine
