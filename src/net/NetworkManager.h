#pragma once
#include "core/io/SecureKey.h"

#include <functional>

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

    // Queues what the OK of the network error popup does. SendRetryListAll runs and forgets all of it, the last first.
    static void AddRetry(std::function<void()> retry);
    static void SendRetryListAll();
};
