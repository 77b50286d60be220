#pragma once
#include "app/scenes/SceneBase.h"
#include "app/ui/Then.h"
#include "data/messages/MessageFwd.h"
#include "startup/Controller_Title.h"

namespace TAV::Vyr::Api::Protocol {
struct SessionStartResponse;
} // namespace TAV::Vyr::Api::Protocol

class UIView_Title;
class WebCall;

// The last scene of the start. Under the title view it opens the web session and loads the tables. After the player's
// tap it loads or creates the account, and leads to the lobby or the tutorial.
class SceneLogin : public SceneBase {
public:
    void Enter(SceneParamPtr args) override;

    void UpdateScene() override { m_TitleController.Update(); }

    void HandleMessage(const Telegram& telegram) override;
    void EscapeEvent() override;

    // The session start has found an account.
    bool UserDataExists = false;

private:
    // Makes a callback of one of the steps below. It does nothing once the scene has been left.
    template <class... Values>
    Then<Values...> Step(void (SceneLogin::*step)(Values...));

    void LoadingProcess() override;
    void LoadingEnd();
    void OnPushRegistered();
    void Initialize() override;
    void InitializeUI() override;

    void RecvSessionStart(const api::SessionStartResponse& reply);
    void OnSessionRefused(const api::SessionStartResponse& reply);
    void RecvTableVersion(DownloadManager_TableVersionState state);
    void LoadingEndTable();
    void StartLogin();

    void EnterTheGame();
    void RecvPlayerProfile();
    void ReturnWhenRefused(const WebCall& call);
    void ReturnToTapToStart(int32_t resultCode);
    void OnLobbyServerAnswered();
    void DisplayNext(bool hasCharacter);
    void OnAccountCreated();
    void OnProfileIconStored();
    static void GoToLobby();

    Controller_Title m_TitleController;
    Ref<UIView_Title> m_uiView_Title;
    bool m_hasCharacter = false;

    // The player has asked to enter, and no error has led back to the title since.
    bool m_isEntering = false;

    // The profile has arrived, and neither the lobby server's answer nor its time-out has.
    bool m_awaitsLobbyServer = false;
};
