#pragma once
#include "app/scenes/SceneParam.h"
#include "core/ids.h"
#include "core/ids/lobby.h"
#include "data/messages/MessageFwd.h"
#include "economy/currency/CurrencyManager.h"
#include "engine/scene/Component.h"
#include "net/web/WebCall.h"

namespace TAV::Vyr::Api::Protocol {
struct LobbyResponse;
} // namespace TAV::Vyr::Api::Protocol

class Multi_DuelModeModel;
class UIView_Lobby_2;

// One visit to the lobby: fills its view, asks the server for its state, and leads on into a match that was found.
class Controller_Lobby : public Component {
public:
    // Says why the player comes back to the lobby.
    struct LobbyParam : SceneParam {
        using EnterCause = ids::Controller_Lobby_LobbyParam_EnterCause;

        explicit LobbyParam(EnterCause cause, std::string_view notice = {}) : Cause(cause), NoticeTag(notice) {}

        EnterCause Cause;

        // The tag of what the lobby tells the player first. It may be empty, and counts only with the cause None.
        std::string NoticeTag;
    };

    // The scene calls these, in this order.
    void Enter(const SceneParam* argument);
    void Initialize();
    void InitializeView();
    void CameraInitialize();
    void PlayBGM();
    void RequestPopupStoreQtyList();
    void RequestLobbyInfo();
    void Terminate();

    bool AwaitsLobbyInfo() const { return m_lobbyInfo.IsPending(); }

    void SetPassEndTime();
    void RefreshNewMark();

    std::shared_ptr<Multi_DuelModeModel> ModelBattle;

private:
    void AddMenus();
    void ShowWhatIsKnown();
    void ShowControllerState(CurrencyManager::ActionPoint energy);
    void ShowCause() const;

    // Asks once the player has nothing else open.
    static Routine AskForReview();

    // The lobby's reply sends the requests for the events, and that of the passes shows them all.
    void RecvLobbyInfo(const api::LobbyResponse& reply);
    void SendAttendanceList();
    void SendBattlePassList();

    // A new day is like a new visit for whoever has left the lobby open over night: it has its own gift, and may begin
    // a week with a new offer, or a season.
    Routine RenewEachDay();

    void StartLobby();
    void SetSeasonInfo();
    void SetEventPage();

    void OnPopupStoreQtyList(int32_t shopIndex);
    void OnClickOpenPopupStore();

    void OnClickPopupStoreClose() { RequestPopupStoreQtyList(); }

    void OnClickHide();
    void OnClickChangeOffset();
    void OnClickModeSelect();
    void OnClickEventPage();

    void InitTCP();
    void SetTCPCallBack();
    static void RecvClientConnect(std::shared_ptr<Multi_DuelModeModel> model, bool isAccepted);

    // Returns false when the match has no lobby that the player could enter.
    static bool EnterInGame(std::shared_ptr<Multi_DuelModeModel> model);
    static void LeaveRoom(Multi_DuelModeModel& model);

    Ref<UIView_Lobby_2> m_Lobby;
    WebCall m_lobbyInfo;
    LobbyParam::EnterCause m_cause = LobbyParam::EnterCause::None;
    std::string m_noticeTag;

    // The menus are hidden, and the fighter has the screen.
    bool m_hide = false;

    // The matching widget has been moved aside.
    bool m_changeOffset = false;
};
