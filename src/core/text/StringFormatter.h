#pragma once
#include "core/text/Format.h"

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

// Expands the markup in the texts that the player sees. Designers write {SkillName} or {UserRank:00} for a value that a
// custom formatter supplies, and {0} for an argument. A name in braces that has no formatter expands to nothing, and
// {{ doesn't give a brace. [NameColor] becomes the colour's code, [6799FF]. Labels don't read that: there,
// <color=#6799FF> colours a text.
class StringFormatter {
public:
    // Supplies the text of a named placeholder. For {UserRank:00}, `format` is "00".
    using CustomFormatter = std::function<std::string(std::string_view format)>;

    // Also receives all that stands between the braces as `content`, for example "UserRank:00".
    using CustomFormatter2 = std::function<std::string(std::string_view content, std::string_view format)>;

    static StringFormatter& Instance();

    // Registers the formatter for the placeholder `name`, replacing any earlier one. Names ignore case. The formatter
    // stays registered for the rest of the program.
    void AddCustomFormatter(std::string_view name, CustomFormatter formatter);
    void AddCustomFormatter(std::string_view name, CustomFormatter2 formatter);

    // Looks up the text of a tag and formats it. Returns an empty string for an unknown tag.
    static std::string FormatTag(std::string_view tag, core::FormatArguments arguments = {});

    // Expands the markup and fills in the arguments. When an argument is missing or a placeholder is malformed, all
    // numbered placeholders stay unfilled.
    static std::string Format(std::string_view text, core::FormatArguments arguments = {});

    // Parses a comma-separated list, skipping pieces that are not integers. Returns nullopt for an empty text.
    // Nothing calls this yet.
    static std::optional<std::vector<int32_t>> StringToCommaIntArray(std::string_view text);

    // Returns the unformatted text of a tag, or an empty string for an unknown tag. The string table installs this
    // function; until then every tag is unknown.
    static inline std::function<std::string(std::string_view tag)> ByTag = [](std::string_view) {
        return std::string();
    };

private:
    struct IgnoringCase {
        bool operator()(std::string_view a, std::string_view b) const;
        using is_transparent = void;
    };

    std::string Expand(std::string written) const;
    std::string ExpandBrackets(std::string_view text, size_t& at) const;
    std::string ExpandBraces(std::string_view text, size_t& at) const;

    std::map<std::string, std::string, IgnoringCase> m_customColors{
        {"NameColor", "6799FF"}, {"ItemColor", "BCE55C"}, {"MenuColor", "FFE08C"}};
    std::map<std::string, CustomFormatter2, IgnoringCase> m_customFormatters;
};

// Returns the text of a tag in the player's language, with its placeholders filled in and numbers written as in that
// language. Returns an empty string for an unknown tag.
template <class... Args>
std::string FormatTag(std::string_view tag, const Args&... arguments)
{
    return StringFormatter::FormatTag(tag, {core::FormatArgument(arguments)...});
}
