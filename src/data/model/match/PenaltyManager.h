#pragma once
#include "core/ids.h"
#include "core/ids/account.h"
#include "core/time/DateTime.h"

#include <string>

// Knows until when the server bars the player from matching, for dodging a match or refusing too many.
class PenaltyManager {
public:
    static bool IsPenaltyTime();

    // Negative once the penalty is over.
    static TimeSpan PenaltyRemainTime();
    static std::string PenaltyRemainTimeString();

    // None doesn't end a running Refuse penalty, because the lobby reply that sends it knows only about dodging.
    static void SetPenaltyData(DateTime penaltyTime, PenaltyType type);

    // Tells the player why matching is barred. Shows nothing for the type None.
    static void ShowMessage();

    // The kind of the last penalty. It stays when the penalty runs out.
    static inline PenaltyType Type = PenaltyType::None;
};
