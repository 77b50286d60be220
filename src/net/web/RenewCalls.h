#pragma once

// The calls that keep the account's state current while the player is in the lobby.
class RenewCalls {
public:
    // Asks for the time, the red dots and the money. Sends nothing during a fight.
    void InternalLobbyRenew();

    // Is true while a lobby renewal is queued or waits for its reply.
    bool IsLobbyRenewPending();

    void CancelLobbyRenewInterval();

    bool EnableRenew = false;
};
