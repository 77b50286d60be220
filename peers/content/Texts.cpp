// The step that reads texts/.
#include "core/text/StringDefine.h"
#include "data/tables/texts/BuildSystemProto.h"
#include "peers/content/Draft.h"
#include "peers/content/RowStream.h"
#include "peers/content/Steps.h"

#include <fmt/format.h>

namespace peers {
namespace {
const std::string TextsFile = "texts/en.json";
const std::string NamesFile = "texts/names.json";

void AddTextAsset(Draft& draft, std::string_view path, std::string bytes, const std::string& origin)
{
    draft.AddFile(fmt::format("{}.txt", path), [bytes = std::move(bytes)] { return bytes; }, origin);
}

void ReadTaggedTexts(Draft& draft)
{
    const Json texts = draft.ReadJsonFile(TextsFile);
    CheckMembers(texts, {"builtin", "game"}, TextsFile);
    for (const auto& [tag, text] : texts.at("builtin").items())
        AtPlace(TextsFile + ", " + tag, [&] { draft.builtinTexts[tag] = text.get<std::string>(); });
    for (const auto& [tag, text] : texts.at("game").items())
        AtPlace(TextsFile + ", " + tag, [&] { draft.AddText(tag, text.get<std::string>(), TextsFile); });
}

void AddBuiltInStringTables(Draft& draft)
{
    std::string stream;
    TAV::Table::Protocol::BuildSystemProto row;
    for (const auto& [tag, text] : draft.builtinTexts) {
        ++row.systemIndex;
        row.systemNameTag = tag;
        row.systemLocalName = text;
        AppendRow(stream, row);
    }
    for (std::string_view language : LanguageNames)
        AddTextAsset(draft, StringDefine::BuiltinStringTablePath(language), stream, TextsFile);
}

// The regular expression that matches one character outside of `allowed`.
std::string PatternOfOthers(std::string_view allowed)
{
    constexpr std::string_view Special = "\\^-[]&:{}$ ";

    std::string pattern = "[^";
    for (const char character : allowed) {
        if (Special.find(character) != Special.npos)
            pattern += '\\';
        pattern += character;
    }
    return pattern + "]";
}

void ReadNicknameRules(Draft& draft)
{
    const Json names = draft.ReadJsonFile(NamesFile);
    CheckMembers(names, {"allowed", "inside", "whole"}, NamesFile);
    names.at("inside").get_to(draft.prohibitedInside);
    names.at("whole").get_to(draft.prohibitedWhole);

    // Japanese and Korean names are held against a table of their own.
    int32_t index = 0;
    for (const std::string& word : draft.prohibitedInside)
        draft.AddRow("ProhibitedWordsTable", {{"prohibitedWordsIndex", ++index}, {"prohibitedWords", word}}, NamesFile);

    const std::string allowed = names.at("allowed");
    AddTextAsset(draft, "ResourcesAssets/BuiltinTable/AllowedCharacters", allowed, NamesFile);
    AddTextAsset(draft, "ResourcesAssets/BuiltinTable/AllowedCharacters_Kor", allowed, NamesFile);
    AddTextAsset(draft, StringDefine::BuiltinProhibitedRegExPath, PatternOfOthers(allowed), NamesFile);
}
} // namespace

void ReadTexts(Draft& draft)
{
    AtPlace(TextsFile, [&] { ReadTaggedTexts(draft); });
    AtPlace(NamesFile, [&] { ReadNicknameRules(draft); });
    AddBuiltInStringTables(draft);
}
} // namespace peers
