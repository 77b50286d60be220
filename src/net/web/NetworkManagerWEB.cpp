#include "net/web/NetworkManagerWEB.h"

#include "engine/system/Application.h"
#include "net/NetworkManager.h"

REGISTER(NetworkManagerWEB);

static const bool s_resetsWebClient = OnReset([] {
    if (NetworkManagerWEB::IsInstantiated())
        NetworkManagerWEB::Instance()->Reset();
});

NetworkManagerWEB* NetworkManager::WEB()
{
    return NetworkManagerWEB::Instance();
}

void NetworkManagerWEB::OnCreated()
{
    Application::paused.Add(this, [this](bool isPaused) {
        if (!isPaused)
            RenewOnResume();
    });
}

void NetworkManagerWEB::Reset()
{
    CancelLobbyRenewInterval();
    static_cast<WebPipeline&>(*this) = {};
    static_cast<LogCalls&>(*this) = {};
}
