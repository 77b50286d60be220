#include "app/settings/ProhibitedWordsManager.h"

#include "app/settings/LanguageManager.h"
#include "app/settings/LocalPrefsManager.h"
#include "assets/AssetBundleManager.h"
#include "core/ids/scenes.h"
#include "core/ids/settings.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/tables/TableReflection.h"
#include "data/tables/texts/ProhibitedNameTable.h"
#include "data/tables/texts/ProhibitedWordsTable.h"
#include "engine/base/Reset.h"

#include <unicode/regex.h>

namespace prohibited_words {
constexpr std::string_view DefaultPattern =
    R"([^0-9\u0041-\u005A\u0061-\u007A\u00C0-\u00D6\u00D8-\u00F6\u00F8-\u02C1\u0400-\u04FF\u0E01-\u0E30\u0E32\u0E33)"
    R"(\u0E40-\u0E46\u3041-\u3096\u30A1-\u30FA\u31F0-\u31FF\u3400-\u4DB5\u4E00-\u9FCC\uAC00-\uD7A3\uF900-\uFA6D)"
    R"(\uFA70-\uFAD9\uFF21-\uFF3A\uFF41-\uFF5A])";

// Matches one character that is not allowed. While it is null, the default pattern holds.
static std::unique_ptr<icu::RegexMatcher> regex;
static const bool s_resets = OnReset([] { regex.reset(); });

// Returns null for an empty or malformed pattern.
static std::unique_ptr<icu::RegexMatcher> Compile(std::string_view pattern)
{
    UErrorCode status = U_ZERO_ERROR;
    icu::UnicodeString text = icu::UnicodeString::fromUTF8(pattern);
    auto matcher = std::make_unique<icu::RegexMatcher>(text.trim(), 0, status);
    return U_SUCCESS(status) && !text.isEmpty() ? std::move(matcher) : nullptr;
}

// Returns the tag of the first rule that the name breaks, or the empty text.
static std::string_view ErrorTag(std::string_view input)
{
    using Names = TableData::ProhibitedNameTable;
    constexpr std::string_view Prohibited = "System.IDCreate.NicknameErrorMsgNGWordNick.Name";
    if (input.empty())
        return "System.IDCreate.NicknameMsg.Name";
    if (ProhibitedWordsManager::TextSanitize(input, false) != input || TableData::WordTests::StartsWithMark(input))
        return Prohibited;
    const int32_t length = icu::UnicodeString::fromUTF8(input).length();
    if (length < ProhibitedWordsManager::NICKNAME_MIN)
        return "System.IDCreate.NicknameErrorMsgShortNick.Name";
    if (length > ProhibitedWordsManager::NICKNAME_MAX)
        return "System.IDCreate.NicknameErrorMsgLongNick.Name";
    if (Names::EqualsWordExact(input) || Names::IncludeWordSame(input))
        return Prohibited;
    if (input.find(' ') != input.npos)
        return "System.IDCreate.NicknameErrorMsgContainBlank.Name";
    return {};
}
} // namespace prohibited_words

bool ProhibitedWordsManager::CheckName(std::string_view input, std::string& message)
{
    const auto language = LanguageManager::LanguageType();
    if (language == LanguageManager_eLanguage::ko || language == LanguageManager_eLanguage::ja)
        return TableData::ProhibitedWordsTable::CheckName(input, message);
    const std::string_view tag = prohibited_words::ErrorTag(input);
    message = tag.empty() ? "" : FormatTag(tag);
    return tag.empty();
}

bool ProhibitedWordsManager::IsAllowedCharacter(char32_t character, bool allowSpace)
{
    using prohibited_words::regex;
    if (!regex)
        regex = prohibited_words::Compile(prohibited_words::DefaultPattern);
    const icu::UnicodeString text(static_cast<UChar32>(character));
    UErrorCode status = U_ZERO_ERROR;
    return !regex->reset(text).find(status) || (allowSpace && TableData::WordTests::IsBlank(character));
}

std::string ProhibitedWordsManager::TextSanitize(std::string_view text, bool allowSpace)
{
    return TableData::WordTests::Filter(text, [&](char32_t each) { return IsAllowedCharacter(each, allowSpace); });
}

void ProhibitedWordsManager::ApplyLanguage()
{
    const std::string code = LanguageManager::GetLanguageName(LocalPrefsManager::GameLanguage());
    TableData::TableReflection::SetTableAlias(TableData::ProhibitedNameTable::Raw(), fmt::format("{}_words", code));
}

Routine ProhibitedWordsManager::InitAllowCharacters()
{
    const std::string path(StringDefine::BuiltinProhibitedRegExPath);
    const Ref<AssetBundleManager> assets = AssetBundleManager::Instance();
    co_await assets->ResourceLoad<TextAsset>(path, {LoadAssetType::BuiltinTable});
    const TextAsset* pattern = assets->GetAsset<TextAsset>(path);
    prohibited_words::regex = pattern ? prohibited_words::Compile(pattern->bytes) : nullptr;
}

void ProhibitedWordsManager::DataPurge()
{
    TableData::ProhibitedNameTable::DataPurge();
}
