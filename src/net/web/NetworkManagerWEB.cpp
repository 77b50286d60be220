#include "net/web/NetworkManagerWEB.h"

#include "engine/system/Application.h"
#include "net/NetworkManager.h"
#include "net/RetryQuestion.h"

REGISTER(NetworkManagerWEB);

static const bool s_resetsWebClient = OnReset([] {
    if (NetworkManagerWEB::IsInstantiated())
        NetworkManagerWEB::Instance()->Reset();
});

NetworkManagerWEB* NetworkManager::WEB()
{
    return NetworkManagerWEB::Instance();
}

bool NetworkManager::HasWEB()
{
    return NetworkManagerWEB::IsInstantiated();
}

template <class Part>
Part* NetworkManager::WEB()
{
    return WEB();
}

template Component* NetworkManager::WEB<Component>();
template WebPipeline* NetworkManager::WEB<WebPipeline>();
template AccountCalls* NetworkManager::WEB<AccountCalls>();
template ControllerCalls* NetworkManager::WEB<ControllerCalls>();
template ItemCalls* NetworkManager::WEB<ItemCalls>();
template LogCalls* NetworkManager::WEB<LogCalls>();
template PlayerCalls* NetworkManager::WEB<PlayerCalls>();
template PostCalls* NetworkManager::WEB<PostCalls>();
template RecordCalls* NetworkManager::WEB<RecordCalls>();
template RenewCalls* NetworkManager::WEB<RenewCalls>();
template SessionCalls* NetworkManager::WEB<SessionCalls>();
template WalletCalls* NetworkManager::WEB<WalletCalls>();

void NetworkManagerWEB::OnCreated()
{
    Application::paused.Add(this, [this](bool isPaused) {
        if (!isPaused)
            RenewOnResume();
    });
}

void NetworkManagerWEB::OnFrame()
{
    StepQueue();
    RetryQuestion::AskAgain();
}

void NetworkManagerWEB::Reset()
{
    CancelLobbyRenewInterval();
    static_cast<WebPipeline&>(*this) = {};
}
