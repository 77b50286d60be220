#include "app/settings/LanguageManager.h"

#include "app/scenes/SceneManager.h"
#include "app/settings/LocalPrefsManager.h"
#include "app/settings/ProhibitedWordsManager.h"
#include "core/text/NumberSeparators.h"
#include "core/text/StringFormatter.h"
#include "data/tables/texts/ProhibitedWordsTable.h"
#include "engine/system/Application.h"
#include "engine/text/Fonts.h"
#include "sdk/session/Session.h"

#include <fmt/format.h>
#include <unicode/unistr.h>
#include <unicode/ushape.h>

namespace {
using eLanguage = LanguageManager::eLanguage;

struct LanguageRow {
    std::string_view code;
    std::string_view nameTag;
};

// In the order of eLanguage. The builder lists the codes as LanguageNames in builder/content/Steps.h.
constexpr LanguageRow LanguageRows[] = {
    {"ja", "System.Global.Country.ja.Name"},       {"ko", "System.Global.Country.ko.Name"},
    {"en", "System.Global.Country.en.Name"},       {"zh_tw", "System.Global.Country.zh-tw.Name"},
    {"zh_ch", "System.Global.Country.zh-cn.Name"}, {"th", "System.Global.Country.th.Name"},
    {"id", "System.Global.Country.id.Name"},       {"ar", "System.Global.Country.ar.Name"},
    {"tr", "System.Global.Country.tr.Name"},       {"fr", "System.Global.Country.fr.Name"},
    {"de", "System.Global.Country.de.Name"},       {"es", "System.Global.Country.es.Name"},
    {"pt", "System.Global.Country.pt.Name"},       {"ru", "System.Global.Country.ru.Name"},
    {"it", "System.Global.Country.it.Name"},
};

// The engine's numbers of the system languages that the game speaks, English aside.
constexpr std::pair<int32_t, eLanguage> SystemLanguages[] = {
    {6, eLanguage::tc},  {14, eLanguage::fr}, {15, eLanguage::de}, {20, eLanguage::id}, {21, eLanguage::it},
    {22, eLanguage::ja}, {23, eLanguage::ko}, {28, eLanguage::pt}, {30, eLanguage::ru}, {34, eLanguage::es},
    {36, eLanguage::th}, {40, eLanguage::tc}, {41, eLanguage::tc},
};

const LanguageRow* RowOf(eLanguage language)
{
    const auto index = static_cast<size_t>(language);
    return index < std::size(LanguageRows) ? &LanguageRows[index] : nullptr;
}

// Joins Arabic letters and reverses their order, for a label that is laid out from left to right.
std::string ShapeArabic(const std::string& text)
{
    const icu::UnicodeString letters = icu::UnicodeString::fromUTF8(text);
    std::u16string shaped(letters.length(), u' ');
    UErrorCode status = U_ZERO_ERROR;
    const int32_t length = u_shapeArabic(letters.getBuffer(), letters.length(), shaped.data(), letters.length(),
                                         U_SHAPE_LETTERS_SHAPE, &status);
    if (U_FAILURE(status) || shaped == std::u16string_view(letters.getBuffer(), letters.length()))
        return text;
    std::string result;
    return icu::UnicodeString(shaped.data(), length).reverse().toUTF8String(result);
}

const bool s_resetsLanguageListener = OnReset([] { LanguageManager::onLanguageChanged = nullptr; });
} // namespace

const bool LanguageManager::s_resets = OnReset(
    [] {
        m_eLanguage = eLanguage::unknown;
        m_langVersion = 0;
    },
    /*forTestsOnly=*/true);

void LanguageManager::SetLanguageType(eLanguage language)
{
    language = PickProperLanguage(language);
    engine::Fonts::SetLanguage(GetLanguageName(language));
    core::NumberSeparators::ForPlayer = core::NumberSeparators::Of(GetLanguageName(language));
    if (std::exchange(m_eLanguage, language) != language && onLanguageChanged)
        onLanguageChanged();
}

void LanguageManager::RestartWithNewLangauge(eLanguage language)
{
    SetLanguageType(language);
    LocalPrefsManager::SetGameLanguage(language);
    ProhibitedWordsManager::DataPurge();
    TableData::ProhibitedWordsTable::DataPurge();
    SceneManager::RestartGame();
}

eLanguage LanguageManager::PickProperLanguage(eLanguage language)
{
    return language == eLanguage::unknown ? DefaultLanguage() : language;
}

eLanguage LanguageManager::DefaultLanguage()
{
    for (const auto& [number, language] : SystemLanguages)
        if (number == Application::Machine().language)
            return language;
    return eLanguage::en;
}

bool LanguageManager::IsActivedLanguage(eLanguage language)
{
    return language != eLanguage::sc && language != eLanguage::ar && language != eLanguage::tr;
}

std::vector<eLanguage> LanguageManager::GetActivedLanguageAll()
{
    std::vector<eLanguage> langList;
    for (int32_t value = 0; value < static_cast<int32_t>(eLanguage::MAX); ++value)
        if (IsActivedLanguage(static_cast<eLanguage>(value)))
            langList.push_back(static_cast<eLanguage>(value));
    return langList;
}

std::string LanguageManager::ELanguage()
{
    return std::string(NameOf(m_eLanguage));
}

std::string LanguageManager::GetLanguageName(eLanguage language)
{
    const LanguageRow* row = RowOf(language);
    return std::string(row ? row->code : "en");
}

std::string LanguageManager::GetCommonlyName(eLanguage language)
{
    const LanguageRow* row = RowOf(language);
    if (!row)
        return {};
    const std::string name = StringFormatter::ByTag(row->nameTag);
    return language == eLanguage::ar && m_eLanguage != eLanguage::ar ? ShapeArabic(name) : name;
}

// --- Nothing calls these yet ---

int32_t LanguageManager::GetMaxCount()
{
    return static_cast<int32_t>(GetActivedLanguageAll().size());
}

eLanguage LanguageManager::GetTypeByIndex(int32_t index)
{
    return index >= 0 && index < GetMaxCount() ? GetActivedLanguageAll()[index] : eLanguage::en;
}

std::string LanguageManager::GetActivedLanguageName()
{
    return GetLanguageName(IsActivedLanguage(m_eLanguage) ? m_eLanguage : eLanguage::en);
}

std::string LanguageManager::GetLanguageCode(eLanguage language)
{
    const VelquorS::Session* session = VelquorS::Session::Instance();
    return fmt::format("{0}-{1}", GetLanguageName(language), session ? session->GetCountryCode() : "Unknown");
}
