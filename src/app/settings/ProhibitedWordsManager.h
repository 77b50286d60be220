#pragma once
#include "engine/scene/Routine.h"

#include <string>

// Decides whether a nickname may be used. Korean and Japanese names are left to the ProhibitedWordsTable.
class ProhibitedWordsManager {
public:
    // The bounds of a name's length in UTF-16 units, both inclusive.
    static constexpr int32_t NICKNAME_MIN = 2;
    static constexpr int32_t NICKNAME_MAX = 12;

    // Whether the name may be used. If not, `message` tells the player why.
    static bool CheckName(std::string_view input, std::string& message);

    // `allowSpace` also lets spaces and line ends pass.
    static bool IsAllowedCharacter(char32_t character, bool allowSpace);
    static std::string TextSanitize(std::string_view text, bool allowSpace);

    // Names the table of prohibited names, and so its file, after the stored language.
    static void ApplyLanguage();

    // Loads the built-in pattern of the characters that a name may not contain. Until then, and when that pattern is
    // missing or malformed, the letters and digits of the game's languages are allowed.
    static Routine InitAllowCharacters();

    // Drops the prohibited names, so that the next check reads those of the current language.
    static void DataPurge();

    // Nothing calls these yet. They fit TextField::validate: they return the character to insert, or 0 for none.
    static char32_t UIInputValidator(const std::string&, int32_t, char32_t added) { return added == ' ' ? 0 : added; }

    static char32_t UIInputValidator_Space(const std::string&, int32_t, char32_t added) { return added; }

    static char32_t UIInputValidator_NoReturn(const std::string&, int32_t, char32_t added)
    {
        return added == '\n' || added == '\r' ? 0 : added;
    }
};
