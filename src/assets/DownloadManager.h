#pragma once
#include <string>

// Brings design tables and bundles from the delivery network.
struct DownloadManager {
    static std::string GetTablePath(); // the folder of the tables that all languages share, with a "/" at its end
};
