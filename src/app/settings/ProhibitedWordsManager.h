#pragma once

// Decides whether a nickname may be used.
class ProhibitedWordsManager {
public:
    // Drops the prohibited names, so that the next check reads those of the current language.
    static void DataPurge();
};
