#pragma once

// Deletes the player's account on request.
class PlayerWithdraw {
public:
    static void OpenAccountDeletePopup();
};
