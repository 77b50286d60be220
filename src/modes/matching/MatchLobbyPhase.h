#pragma once

// Where a visit to a match lobby stands.
enum class MatchLobbyPhase {
    // The screen loads.
    Opening,

    // The player has asked for a place in the room. A popup covers the screen until everybody is in.
    Entering,

    Picking,

    // The player's pick is final, and others still pick.
    Ready,

    // In a team match the time has run out without a pick, and the server makes one.
    LeftToServer,

    // The server has closed the pick of a single match. The choice of the order opens two seconds later.
    PickOver,

    Ordering,

    // The duel's scene follows.
    Starting,

    // The match is off, and the player is on the way out.
    Left,
};

// What leads a visit from one phase to another. The table stands in MatchLobbyController.cpp.
enum class MatchLobbyEvent {
    ViewOpened,
    EverybodyIn,
    PickConfirmed,
    PickMissed,
    PickClosed,
    OrderOpened,
    DuelReady,
    MatchOff,
};
