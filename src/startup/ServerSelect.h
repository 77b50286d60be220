#pragma once
#include "net/web/ServerConfig.h"
#include "startup/UIPopup_ServerClose.h"
#include "startup/UIPopup_UpdateNotice.h"

// Fetches the server configuration while the intro plays. When both are done it selects the server and goes on to the
// patch scene, or tells the player why the game can't start.
class ServerSelect : public Component {
public:
    void SetIntroEnd(bool hasEnded);

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    Routine SelectServer();
    void CheckResultServerConfig();
    void ShowMaintenance();
    void DoSelectServer(const std::string& name);

    bool HasOutcome() const { return m_fetched.result != ServerConfig::CheckVersionUp::NotYet; }

    ServerConfig::Fetched m_fetched;
    bool m_isIntroEnd = false;
    bool m_isSelectedServer = false;

    Child<SceneObject> m_objPleaseWait;
    Child<UIPopup_ServerClose> m_popupServerNotice;
    Child<UIPopup_UpdateNotice> m_popupUpdateNotice;
    FIELDS_OF(ServerSelect, Component, m_objPleaseWait, m_popupServerNotice, m_popupUpdateNotice)
};
