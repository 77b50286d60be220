#pragma once
#include "economy/seasons/SeasonInfo.h"

namespace TAV::Vyr::Api::Protocol {
struct CorvaneSeason;
struct CorvaneSeasonInfo;
} // namespace TAV::Vyr::Api::Protocol

// Keeps the running season and the account's ranked records.
struct SeasonManager {
    // Both are null until the lobby's reply has arrived.
    static const ::SeasonInfo* SeasonInfo();
    static const ::SeasonInfo* PrevSeasonInfo();

    // These take the records of the lobby's reply.
    static void SetSeason(const TAV::Vyr::Api::Protocol::CorvaneSeason& season);
    static void SetSeasonInfo(const TAV::Vyr::Api::Protocol::CorvaneSeasonInfo& info, int32_t consecutivelyWinValue);
    static void SetPrevSeasonInfo(const TAV::Vyr::Api::Protocol::CorvaneSeasonInfo& info);
    static void SetChangeSeasonFlag(bool hasChanged);
};
