// The step that reads texts/.
#include "builder/content/Draft.h"
#include "builder/content/RowStream.h"
#include "builder/content/Steps.h"
#include "core/text/Format.h"
#include "core/text/StringDefine.h"
#include "data/tables/texts/BuildSystemProto.h"

#include <algorithm>
#include <regex>

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <unicode/uniset.h>

namespace builder {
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
    CheckMembers(texts, {"builtin", "game", "server"}, TextsFile);
    for (const auto& [tag, text] : texts.at("builtin").items())
        AtPlace(TextsFile + ", " + tag, [&] { draft.builtinTexts[tag] = text.get<std::string>(); });
    for (const auto& [tag, text] : texts.at("server").items())
        AtPlace(TextsFile + ", " + tag, [&] { draft.serverTexts[tag] = text.get<std::string>(); });
    for (const auto& [tag, text] : texts.at("game").items())
        AtPlace(TextsFile + ", " + tag, [&] { draft.AddText(tag, text.get<std::string>(), TextsFile); });
}

std::string TranslationFile(const std::string& language)
{
    return fmt::format("texts/{}.json", language);
}

void ReadTranslations(Draft& draft)
{
    for (const std::string& file : draft.FilesBelow("texts")) {
        if (file == TextsFile || file == NamesFile)
            continue;
        const std::string language = StemOf(file);
        if (std::ranges::count(LanguageNames, language) == 0)
            throw ContentError(file, fmt::format("the languages are {}", fmt::join(LanguageNames, ", ")));
        AtPlace(file, [&] {
            const Json parts = draft.ReadJsonFile(file);
            CheckMembers(parts, {"builtin", "game", "server"}, file);
            for (const Json& texts : parts)
                for (const auto& [tag, text] : texts.items())
                    draft.translations[language][tag] = text.get<std::string>();
        });
    }
}

void AddBuiltInStringTables(Draft& draft)
{
    for (std::string_view language : LanguageNames) {
        std::string stream;
        TAV::Table::Protocol::BuildSystemProto row;
        for (const auto& [tag, text] : draft.Translated(draft.builtinTexts, std::string(language))) {
            ++row.systemIndex;
            row.systemNameTag = tag;
            row.systemLocalName = text;
            AppendRow(stream, row);
        }
        AddTextAsset(draft, StringDefine::BuiltinStringTablePath(language), stream, TextsFile);
    }
}

// Returns how many values fill in the text's placeholders, or nothing when one is malformed. The game then shows the
// text as it stands.
std::optional<size_t> CountValues(const std::string& text)
{
    constexpr size_t MostValues = 10;
    for (size_t count = 0; count <= MostValues; ++count)
        if (core::FillIn(text, std::vector<core::FormatArgument>(count, 0), core::NumberSeparators()))
            return count;
    return {};
}

// The code may give more values than the original shows, such as the hours beside the days.
void CheckPlaceholders(Draft& draft, const std::string& file, const std::string& tag, const std::string& original,
                       const std::string& translated)
{
    const std::optional<size_t> known = CountValues(original);
    if (!known)
        return;
    const std::optional<size_t> used = CountValues(translated);
    if (!used)
        throw ContentError(file, fmt::format("{} can't be filled in like \"{}\"", tag, original));
    if (*used > *known)
        draft.warnings.push_back(
            fmt::format("{}: {} has a placeholder that \"{}\" lacks. Does the game fill it in?", file, tag, original));
}

// An amount that was copied from the original may be another one in this language: in German, 1,200 is a little more
// than 1. Other numbers may be versions, which are the same everywhere.
void CheckAmounts(const std::string& file, const std::string& tag, const std::string& original,
                  const std::string& translated, const core::NumberSeparators& separators)
{
    static const std::regex amounts(R"([1-9]\d{0,2}(,\d{3})+)");
    static const std::regex comma(",");
    for (std::sregex_iterator each(original.begin(), original.end(), amounts), end; each != end; ++each) {
        const std::string amount = each->str();
        const std::string suited = std::regex_replace(amount, comma, std::string(separators.group));
        if (suited != amount && translated.find(amount) != translated.npos)
            throw ContentError(
                file, fmt::format("{} has the number {}, which this language writes as {}", tag, amount, suited));
    }
}

// Returns every character of ranges such as "A-Za-z".
std::string CharactersOf(const std::string& ranges)
{
    UErrorCode status = U_ZERO_ERROR;
    const icu::UnicodeSet set(icu::UnicodeString::fromUTF8('[' + ranges + ']'), status);
    if (U_FAILURE(status) || set.isEmpty())
        throw ContentError(NamesFile, "\"allowed\" needs ranges of characters, such as \"A-Za-z\"");
    icu::UnicodeString characters;
    for (int32_t at = 0; at < set.size(); ++at)
        characters += set.charAt(at);
    std::string text;
    return characters.toUTF8String(text);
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

    const std::string allowed = fmt::format("{}", fmt::join(names.at("allowed").get<std::vector<std::string>>(), ""));
    const std::string characters = CharactersOf(allowed);
    AddTextAsset(draft, "ResourcesAssets/BuiltinTable/AllowedCharacters", characters, NamesFile);
    AddTextAsset(draft, "ResourcesAssets/BuiltinTable/AllowedCharacters_Kor", characters, NamesFile);
    AddTextAsset(draft, StringDefine::BuiltinProhibitedRegExPath, "[^" + allowed + "]", NamesFile);
}
} // namespace

void ReadTexts(Draft& draft)
{
    AtPlace(TextsFile, [&] { ReadTaggedTexts(draft); });
    AtPlace(NamesFile, [&] { ReadNicknameRules(draft); });
    ReadTranslations(draft);
    AddBuiltInStringTables(draft);
}

void CheckTranslations(Draft& draft)
{
    for (const auto& [language, texts] : draft.translations) {
        const std::string file = TranslationFile(language);
        const core::NumberSeparators separators = core::NumberSeparators::Of(language);
        for (const auto& [tag, text] : texts) {
            const std::string* original = draft.FindText(tag);
            if (!original)
                throw ContentError(file, fmt::format("there is no text {} to translate", tag));
            CheckPlaceholders(draft, file, tag, *original, text);
            CheckAmounts(file, tag, *original, text, separators);
        }
    }
}
} // namespace builder
