#pragma once
#include "economy/seasons/Season.h"
#include "economy/seasons/SeasonInfo.h"

namespace TAV::Vyr::Api::Protocol {
struct CorvaneSeason;
struct CorvaneSeasonInfo;
} // namespace TAV::Vyr::Api::Protocol

// Keeps the running season and the account's ranked records.
struct SeasonManager {
    // These are null until the lobby's reply has arrived.
    static const ::Season* Season();
    static const ::SeasonInfo* SeasonInfo();
    static const ::SeasonInfo* PrevSeasonInfo();

    // Tells whether the player has yet to see how the previous season ended.
    static bool IsChangeSeason();

    // These take the records of the lobby's reply.
    static void SetSeason(const TAV::Vyr::Api::Protocol::CorvaneSeason& season);
    static void SetSeasonInfo(const TAV::Vyr::Api::Protocol::CorvaneSeasonInfo& info, int32_t consecutivelyWinValue);
    static void SetPrevSeasonInfo(const TAV::Vyr::Api::Protocol::CorvaneSeasonInfo& info);
    static void SetChangeSeasonFlag(bool hasChanged);

    // Makes the record of any account from a server's, with the grade and division of its tier.
    static ::SeasonInfo MakeSeasonInfo(const TAV::Vyr::Api::Protocol::CorvaneSeasonInfo& info,
                                       int32_t consecutivelyWinValue = 0);

    // Shows how the previous season ended, if a new one has begun.
    static void OpenSeasonOver();
};
