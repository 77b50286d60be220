#include "data/tables/texts/ProhibitedWordsTable.h"

#include "app/settings/LanguageManager.h"
#include "assets/AssetBundleManager.h"
#include "core/ids/scenes.h"
#include "core/ids/settings.h"
#include "core/text/StringDefine.h"
#include "core/text/StringExts.h"
#include "core/text/StringFormatter.h"
#include "data/tables/ProhibitedBaseTable.h"
#include "data/tables/TableReflection.h"
#include "engine/base/Reset.h"

#include <unicode/unistr.h>

namespace TableData {
// Sorted. Is absent until the list has been loaded.
static std::optional<std::u32string> s_allowedCharacters;

static const bool s_resetsAllowedCharacters = OnReset([] { s_allowedCharacters.reset(); });

static bool IsKoreanChosen()
{
    return LanguageManager::LanguageType() == LanguageManager_eLanguage::ko;
}

void ProhibitedWordsTable::ApplyLanguage()
{
    TableReflection::SetTableAlias(Raw(), IsKoreanChosen() ? "ProhibitedKorWordsTable" : "ProhibitedWordsTable");
}

Routine ProhibitedWordsTable::InitAllowCharacters()
{
    const std::string path = StringDefine::BuiltinAllowedCharactersPath(LanguageManager::LanguageType());
    const Ref<AssetBundleManager> assets = AssetBundleManager::Instance();
    co_await assets->ResourceLoad<TextAsset>(path, {LoadAssetType::BuiltinTable});
    if (const TextAsset* characters = assets->GetAsset<TextAsset>(path))
        SetAllowedCharacters(characters->bytes);
}

void ProhibitedWordsTable::SetAllowedCharacters(std::string_view characters)
{
    const icu::UnicodeString text = icu::UnicodeString::fromUTF8(characters);
    std::u32string& allowed = s_allowedCharacters.emplace();
    for (int32_t at = 0; at < text.length(); at = text.moveIndex32(at, 1))
        allowed += static_cast<char32_t>(text.char32At(at));
    std::ranges::sort(allowed);
}

bool ProhibitedWordsTable::EqualsWordExact(std::string_view word)
{
    return Find([&](const Row& row) {
        return !row.prohibitedWords.empty() && StringExts::ContainsIgnoreCase(word, row.prohibitedWords);
    });
}

bool ProhibitedWordsTable::IsAllowedCharacter(char32_t character, bool allowSpace)
{
    if (!s_allowedCharacters || std::ranges::binary_search(*s_allowedCharacters, character))
        return true;
    return allowSpace && WordTests::IsBlank(character);
}

std::string ProhibitedWordsTable::SanitizeText(std::string_view text, bool allowSpace, bool isNickname)
{
    return WordTests::Filter(
        text, [&](char32_t character) { return !isNickname || IsAllowedCharacter(character, allowSpace); });
}

// Returns the tag of the first rule that the name breaks, or the empty text. In Japanese, characters that are not
// allowed are dropped without a complaint.
static std::string_view NameErrorTag(std::string_view input)
{
    constexpr int32_t Shortest = 2; // UTF-16 units
    constexpr int32_t Longest = 12;

    if (input.empty())
        return "System.IDCreate.NicknameMsg.Name";
    const std::string word = ProhibitedWordsTable::SanitizeText(input, false, true);
    if ((IsKoreanChosen() && word != input) || WordTests::StartsWithMark(word) ||
        ProhibitedWordsTable::EqualsWordExact(word))
        return "System.IDCreate.NicknameErrorMsgNGWordNick.Name";
    if (word.find(' ') != word.npos)
        return "System.IDCreate.NicknameErrorMsgContainBlank.Name";
    const int32_t length = icu::UnicodeString::fromUTF8(word).length();
    if (length < Shortest)
        return "System.IDCreate.NicknameErrorMsgShortNick.Name";
    if (length > Longest)
        return "System.IDCreate.NicknameErrorMsgLongNick.Name";
    return {};
}

bool ProhibitedWordsTable::CheckName(std::string_view input, std::string& errorMessage)
{
    const std::string_view tag = NameErrorTag(input);
    errorMessage = FormatTag(tag);
    return tag.empty();
}
} // namespace TableData
