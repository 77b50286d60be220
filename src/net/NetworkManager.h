#pragma once
#include "core/io/SecureKey.h"

class NetworkManagerWEB;

// The way to the servers, with what the session hands out.
struct NetworkManager {
    // Never returns null.
    static NetworkManagerWEB* WEB();

    static SecureKey DataTable(); // opens the design tables
};
