#pragma once
#include "app/scenes/SceneParam.h"
#include "core/ids.h"

// Runs the lobby's home screen.
class Controller_Lobby {
public:
    // Says why the player comes back to the lobby.
    struct LobbyParam : SceneParam {
        using EnterCause = ids::Controller_Lobby_LobbyParam_EnterCause;

        explicit LobbyParam(EnterCause cause) : Cause(cause) {}

        EnterCause Cause;
    };
};
