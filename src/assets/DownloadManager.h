#pragma once
#include "core/ids.h"

#include <string>

// Brings design tables and bundles from the delivery network.
struct DownloadManager {
    // These are the folders of the three table packs, each with a "/" at its end. The first holds the tables that all
    // languages share. The second holds the texts of the current language, whichever language is named.
    static std::string GetTablePath();
    static std::string GetTablePath(LanguageManager_eLanguage);
    static std::string GetProhibitedTablePath();

    // The address of the tables on the delivery network, without a "/" at its end. The server configuration sets it.
    static inline std::string m_TableURL;
};
