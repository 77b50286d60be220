#include "core/text/StringFormatter.h"

#include "core/text/StringExts.h"

// A text that names itself through its tags ends here.
static constexpr int32_t DeepestTag = 8;

bool StringFormatter::IgnoringCase::operator()(std::string_view a, std::string_view b) const
{
    return StringExts::CompareToIgnoreCase(a, b) < 0;
}

StringFormatter& StringFormatter::Instance()
{
    static StringFormatter instance;
    return instance;
}

void StringFormatter::AddCustomFormatter(std::string_view name, CustomFormatter formatter)
{
    AddCustomFormatter(name, [formatter = std::move(formatter)](std::string_view, std::string_view format) {
        return formatter(format);
    });
}

void StringFormatter::AddCustomFormatter(std::string_view name, CustomFormatter2 formatter)
{
    m_customFormatters.insert_or_assign(std::string(name), std::move(formatter));
}

std::string StringFormatter::FormatTag(std::string_view tag, core::FormatArguments arguments)
{
    return Format(ByTag(tag), arguments);
}

std::string StringFormatter::Format(std::string_view text, core::FormatArguments arguments)
{
    static int32_t depth = 0;
    if (depth == DeepestTag)
        return {};

    struct Level {
        Level() { ++depth; }

        ~Level() { --depth; }
    } level;

    if (text.find_first_of("[{}\\") == std::string_view::npos)
        return std::string(text);
    std::string expanded = Instance().Expand(std::string(text));
    return core::FillIn(expanded, arguments, core::NumberSeparators::ForPlayer).value_or(std::move(expanded));
}

// Turns each backslash with an "n" behind it into a line break.
static void UnescapeLineBreaks(std::string& text)
{
    size_t length = 0;
    for (size_t at = 0; at < text.size(); ++at) {
        const bool isBreak = text[at] == '\\' && text[at + 1] == 'n';
        text[length++] = isBreak ? '\n' : text[at];
        at += isBreak;
    }
    text.resize(length);
}

std::string StringFormatter::Expand(std::string written) const
{
    UnescapeLineBreaks(written);
    const std::string_view text = written;

    // The search for a closing brace ends at the last one, or every open brace behind it would read the whole rest.
    const std::string_view upToLastBrace = text.substr(0, text.rfind('}') + 1);
    std::string expanded;
    for (size_t at = 0; at < text.size();) {
        const size_t mark = std::min(text.find_first_of("[{", at), text.size());
        expanded += text.substr(at, mark - at);
        at = mark;
        if (at == text.size())
            break;
        expanded += text[at] == '[' ? ExpandBrackets(text, at) : ExpandBraces(upToLastBrace, at);
    }
    return expanded;
}

// A colour by name. Other brackets stay, and what they hold is expanded.
std::string StringFormatter::ExpandBrackets(std::string_view text, size_t& at) const
{
    const size_t end = text.find_first_of("[]", at + 1);
    const bool isClosed = end != std::string_view::npos && text[end] == ']';
    const auto color = isClosed ? m_customColors.find(text.substr(at + 1, end - at - 1)) : m_customColors.end();
    if (color == m_customColors.end()) {
        ++at;
        return "[";
    }
    at = end + 1;
    return "[" + color->second + "]";
}

// A tag that code answers; one without an answer vanishes. Numbered placeholders are left for the arguments.
std::string StringFormatter::ExpandBraces(std::string_view text, size_t& at) const
{
    const size_t end = text.find('}', at);
    if (end == std::string_view::npos || end == at + 1) {
        ++at;
        return {};
    }
    const std::string_view content = text.substr(at + 1, end - at - 1);
    at = end + 1;
    if (content[0] >= '0' && content[0] <= '9')
        return "{" + std::string(content) + "}";

    const auto isNamed = [](char c) {
        return c == '_' || (c >= '0' && c <= '9') || ((c | 0x20) >= 'a' && (c | 0x20) <= 'z');
    };
    const size_t length = static_cast<size_t>(std::ranges::find_if_not(content, isNamed) - content.begin());
    const std::string_view name = content.substr(0, length);
    const std::string_view format =
        content.substr(length < content.size() && content[length] == ':' ? length + 1 : length);
    const auto formatter = m_customFormatters.find(name);
    return formatter == m_customFormatters.end() ? std::string() : formatter->second(content, format);
}

// --- Nothing calls these yet ---

std::optional<std::vector<int32_t>> StringFormatter::StringToCommaIntArray(std::string_view text)
{
    if (text.empty())
        return {};
    return StringExts::SplitToIntList(text, ",");
}
