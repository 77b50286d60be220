#pragma once

// Where a duel stands.
enum class DuelPhase {
    Loading,

    // Everything is loaded, and the server has yet to start the battle.
    Loaded,

    // The server has yet to start the next round.
    Waiting,

    Intro,

    // Like Intro, but the client gives the battle up as soon as it is over.
    LastIntro,

    Fighting,

    // The end of a round is shown. Another round follows.
    RoundEnd,

    // The client no longer takes part, and the player has yet to confirm the loss.
    GivingUp,

    // The match is over for the player without a result. A popup leads to the lobby.
    Dismissed,

    // The server has decided the battle. The end of the last round is shown, and then the server's result is awaited.
    Decided,
    Result,

    // The client has ended the battle as lost, without the server.
    Forfeited,
    ForfeitResult,

    Left,
};

// What leads a duel from one phase to another. The table stands in DuelPhase.cpp.
enum class DuelEvent {
    LoadingDone,
    BattleStart,
    RoundStart,
    IntroEnd,
    RoundOver,
    FightersReady,
    BattleDecided,

    // The client ends the battle, for example because its player keeps leaving for the background.
    GiveUp,
    LossConfirmed,

    // The server has kicked the player, or no longer says anything.
    Dismissal,

    ResultShown,
    SceneLeft,
};
