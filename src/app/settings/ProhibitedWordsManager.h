#pragma once
#include "engine/scene/Routine.h"

// Decides whether a nickname may be used.
class ProhibitedWordsManager {
public:
    // Makes the prohibited names those of the stored language.
    static void ApplyLanguage();

    // Loads the built-in pattern of the characters that a name may not contain.
    static Routine InitAllowCharacters();

    // Drops the prohibited names, so that the next check reads those of the current language.
    static void DataPurge();
};
