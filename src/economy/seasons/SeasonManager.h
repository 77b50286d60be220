#pragma once
#include "economy/seasons/SeasonInfo.h"

// Keeps the running season and the account's ranked records.
struct SeasonManager {
    // Both are null until the lobby's reply has arrived.
    static const ::SeasonInfo* SeasonInfo();
    static const ::SeasonInfo* PrevSeasonInfo();
};
