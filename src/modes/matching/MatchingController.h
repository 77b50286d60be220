#pragma once
#include <cstdint>

// Takes the player from the choice of a mode to the game server: asks for confirmation, sends the search to the lobby
// server, and lets the player accept the match that was found. A search lasts until the lobby server ends it or has
// fallen silent. Where the player could do nothing but wait for an answer, there is a time limit.
//
// The controller exists from Init to Release. Outside of that time its operations do nothing.
struct MatchingController {
    // Takes over the loaded matching widget, which from here on survives changes of the view.
    static void Init();

    // Calls off a search that has found no match yet, hides the widget, and stops listening to the lobby server.
    static void Release();

    // Hides both parts of the widget, and forgets the search.
    static void InitializeView();

    // Starts a search. The caller has checked that the mode is open to the player.
    static void RequestMatching(int32_t modeIndex);

    // Tells whether a search is under way. It still is while the player stands in a match lobby.
    static bool Matching();

    // Like Matching, but also tells the player about a search that is under way.
    static bool CheckMatchingProgress();

    // Tells the player that a menu can't be used during the search.
    static void ShowUnableMenuOnMatching();

    // Forgets the search, and leaves the widget as it is.
    static void CanceledMatching();

    // The game server has let the player in, who from here on is on the way to a match lobby.
    static void ReachRoom();

    // Tells whether that match still stands. It doesn't when the lobby server has begun to search on.
    static bool HasRoom();

    // The match has fallen through, and the lobby server is about to search on.
    static void AwaitNextSearch();

    static void ChangePivotTop();
    static void ChangePivotBottom();
    static void ChangePivotRight();

    // The room and the mode of the last match that came about. Both outlast Release.
    static inline int32_t RoomID = 0;
    static inline int32_t ModeIndex = 0;
};
