#pragma once
#include "core/io/SecureKey.h"

class NetworkManagerWEB;

// The way to the servers, with what the session hands out.
struct NetworkManager {
    // Never returns null.
    static NetworkManagerWEB* WEB();

    // The keys of the design tables and of their language files. Both are empty until the session has started.
    static const SecureKey& DataTable();
    static const SecureKey& LocalizingTable();

    static void SetDataTable(SecureKey key);
    static void SetLocalizingTable(SecureKey key);
};
