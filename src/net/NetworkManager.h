#pragma once
#include "core/io/SecureKey.h"

// The way to the servers, with what the session hands out.
struct NetworkManager {
    static SecureKey DataTable(); // opens the design tables
};
