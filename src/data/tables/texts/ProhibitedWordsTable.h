#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/texts/ProhibitedWordsProto.h"
#include "engine/scene/Routine.h"

namespace TableData {
// Lists the words that a Korean or Japanese nickname must not contain, and checks such names.
struct ProhibitedWordsTable : BaseTableList<ProhibitedWordsTable, ProhibitedWordsProto> {
    // Names the table, and so its file, after the current language.
    static void ApplyLanguage();

    // Loads the built-in list of the characters that a name may have. Without that list every character is allowed,
    // and the server decides.
    static Routine InitAllowCharacters();

    static void SetAllowedCharacters(std::string_view characters);

    // Whether a prohibited word stands anywhere in `word`, in any letter case.
    static bool EqualsWordExact(std::string_view word);

    static bool IsAllowedCharacter(char32_t character, bool allowSpace);

    // Removes the characters that are not allowed from a nickname. Other texts stay as they are.
    static std::string SanitizeText(std::string_view text, bool allowSpace, bool isNickname);

    // Whether the name may be used. If not, `errorMessage` tells the player why.
    static bool CheckName(std::string_view input, std::string& errorMessage);
};
} // namespace TableData
