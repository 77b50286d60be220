#include "modes/rooms/UIPopup_MakeRoom.h"

#include "data/model/match/PenaltyManager.h"
#include "modes/rooms/UIPopup_NumberPad_canvas.h"
#include "net/NetworkManager.h"
#include "net/realtime/CNetworkManager.h"

REGISTER(UIPopup_MakeRoom, "P_MakeRoom_canvas");

void UIPopup_MakeRoom::Initialize()
{
    PopupBase::Initialize();
    NetworkManager::TCP_UDP()->DisconnectGameServer();
}

// A room is made without fighters.
void UIPopup_MakeRoom::OnClickMakeRoom()
{
    constexpr int32_t gameMode = 2;
    Close();
    if (!PenaltyManager::IsPenaltyTime())
        NetworkManager::TCP_UDP()->RequestMakeRoom(gameMode, /*stageIndex=*/0, /*cards=*/{}, /*isPcOnly=*/false);
}

void UIPopup_MakeRoom::OnClickInputRoomNumber()
{
    Close();
    UIPopup_NumberPad_canvas::OpenForRoomNumber(m_onEnterRoomNumber);
}

// --- Nothing calls these yet ---

void UIPopup_MakeRoom::OpenMakeRoom(std::function<void(int32_t)> onEnterRoomNumber)
{
    OpenPopup(&UIPopup_MakeRoom::SetData, std::move(onEnterRoomNumber));
}
