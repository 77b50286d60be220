#pragma once
#include "core/patterns/Singleton.h"

// Shows the popups that greet the player in the lobby, one after another.
class LobbyPopupManager : public Singleton<LobbyPopupManager> {
public:
    // Shows the next popup that waits, if the lobby is the current scene.
    void onLobbyPopup();
};
