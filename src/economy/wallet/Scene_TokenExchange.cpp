#include "economy/wallet/Scene_TokenExchange.h"

#include "app/messages/Telegram.h"
#include "app/scenes/SceneManager.h"
#include "core/ids/scenes.h"
#include "economy/wallet/Controller_LinkWallet.h"
#include "economy/wallet/Controller_TokenExchange.h"
#include "economy/wallet/QuilvexController.h"

bool Scene_TokenExchange::Enter(const SceneParam* argument)
{
    if (auto* param = dynamic_cast<const TokenExchangeParam*>(argument))
        m_param = *param;
    return true;
}

void Scene_TokenExchange::OpenUI()
{
    if (QuilvexController::Instance()->ConnectedWallet)
        object->GetOrAdd<Controller_TokenExchange>()->InitializeView(m_param.IsBlock);
    else
        object->GetOrAdd<Controller_LinkWallet>()->InitializeView();
}

void Scene_TokenExchange::HandleMessage(const Telegram& telegram)
{
    if (telegram.message == TelegramMessage::UI::UIOpen_TokenExchange)
        OpenUI();
}

bool Scene_TokenExchange::LeaveMode()
{
    SceneManager::ChangePreviousScene(SceneType::Lobby);
    return true;
}
