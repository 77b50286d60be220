#pragma once
#include "app/ui/PopupBase.h"

#include <functional>

// Lets the player make a room on the lobby server, or type the number of one. Nothing opens this yet.
class UIPopup_MakeRoom : public PopupBase {
public:
    // The action gets the room number that the player has typed. Nothing calls this yet.
    static void OpenMakeRoom(std::function<void(int32_t)> onEnterRoomNumber);

    // Also disconnects the game server.
    void Initialize() override;

private:
    void SetData(std::function<void(int32_t)> onEnterRoomNumber) { m_onEnterRoomNumber = std::move(onEnterRoomNumber); }

    void OnClickMakeRoom();
    void OnClickInputRoomNumber();

    std::function<void(int32_t)> m_onEnterRoomNumber;

    FIELDS_OF(UIPopup_MakeRoom, PopupBase)
    METHODS(UIPopup_MakeRoom, OnClickMakeRoom, OnClickInputRoomNumber)
};
