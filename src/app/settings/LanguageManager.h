#pragma once
#include "core/ids.h"
#include "core/ids/settings.h"

#include <functional>
#include <string>
#include <vector>

// Knows the languages of the game, which of them a player may choose, and which one is current.
class LanguageManager {
public:
    using eLanguage = ids::LanguageManager_eLanguage;

    // The language that tables and resource paths use. It is the device's default until one has been set.
    static eLanguage LanguageType() { return PickProperLanguage(m_eLanguage); }

    // Does not store the choice: see RestartWithNewLangauge.
    static void SetLanguageType(eLanguage language);

    // Stores the choice and restarts the game, so that every text is read again.
    static void RestartWithNewLangauge(eLanguage language);

    // Replaces `unknown` with the default language.
    static eLanguage PickProperLanguage(eLanguage language);

    // The language that matches the device's, or English.
    static eLanguage DefaultLanguage();

    // Is false for the languages that the game knows of and does not offer.
    static bool IsActivedLanguage(eLanguage language);

    // The languages that a player may choose, in ascending order.
    static std::vector<eLanguage> GetActivedLanguageAll();

    // The enumerator's name of the current language, such as "tc", or "unknown" until one has been set.
    static std::string ELanguage();

    // The code that names localised files and pages, such as "zh_tw". It is "en" for what is no language.
    static std::string GetLanguageName(eLanguage language = m_eLanguage);

    // The name that the player reads. It is empty for what is no language.
    static std::string GetCommonlyName(eLanguage language = m_eLanguage);

    static int32_t LanguageVersion() { return m_langVersion; }

    static void SetLanguageVersion(int32_t version) { m_langVersion = version; }

    // Nothing calls these yet.

    // The number of languages in GetActivedLanguageAll.
    static int32_t GetMaxCount();

    // Returns English for an index outside GetActivedLanguageAll.
    static eLanguage GetTypeByIndex(int32_t index);

    // The code of the current language, or "en" when that is not offered.
    static std::string GetActivedLanguageName();

    // The code followed by the player's country, such as "en-US".
    static std::string GetLanguageCode(eLanguage language = m_eLanguage);

    // Runs when the current language changes. A restart of the game clears it.
    static inline std::function<void()> onLanguageChanged;

private:
    static const bool s_resets;

    static inline eLanguage m_eLanguage = eLanguage::unknown;
    static inline int32_t m_langVersion = 0;
};
