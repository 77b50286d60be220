#pragma once
#include <cstdint>

// Runs the search for a match.
struct MatchingController {
    // Tells whether a search is under way.
    static bool Matching();

    // Tells the player that a menu can't be used during the search.
    static void ShowUnableMenuOnMatching();

    // Ends the search, and lets go of its view.
    static void Release();

    // The room of the match that was found last.
    static inline int32_t RoomID = 0;
};
