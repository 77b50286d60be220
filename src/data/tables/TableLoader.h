#pragma once
#include "engine/scene/Routine.h"

#include <string_view>

// Makes the design tables usable at sign-in: it gives them their digests from the hash lists of the delivery network,
// and queues the load of the most used ones and of all texts.
struct TableLoader {
    // Fetches and applies the three hash lists, lets tables load on first use, and calls StartLoadTable. When a list
    // can't be fetched or the main one can't be read, it shows the table-data error instead.
    static Routine LoadTableHashes();

    // Applies one hash list, plain or encrypted; its tables are then expected in the same form. A list of the language
    // files is `isLocalizing`. Returns false, and changes nothing, when the list can't be read.
    static bool SetHashToTable(std::string_view list, bool isLocalizing);

    // Starts the load manager, whose end callback runs when the tables and texts are there.
    static void StartLoadTable();
};
