#pragma once
#include "core/text/Format.h"

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

// Expands the texts that the player sees. The designers write into them: [NameColor] for a colour, {SkillName} or
// {UserRank:00} for a word that code supplies, {0} for an argument.
class StringFormatter {
public:
    using CustomFormatter = std::function<std::string(std::string_view format)>;
    using CustomFormatter2 = std::function<std::string(std::string_view content, std::string_view format)>;

    static StringFormatter& Instance();
    // Takes the place of one that has the name, whatever its letter case.
    void AddCustomFormatter(std::string_view name, CustomFormatter formatter);
    void AddCustomFormatter(std::string_view name, CustomFormatter2 formatter);

    static std::string FormatTag(std::string_view tag, core::FormatArguments arguments = {});
    static std::string Format(std::string_view text, core::FormatArguments arguments = {});
    static std::optional<std::vector<int32_t>> StringToCommaIntArray(std::string_view text); // skips what is no number

    // The text of a tag, empty for an unknown one. The string table puts itself here.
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

// The text of a tag, with its placeholders filled in.
template <class... Args>
std::string FormatTag(std::string_view tag, const Args&... arguments)
{
    return StringFormatter::FormatTag(tag, {core::FormatArgument(arguments)...});
}
