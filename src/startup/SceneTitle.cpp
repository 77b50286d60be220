#include "startup/SceneTitle.h"

#include "app/scenes/SceneFactory.h"
#include "app/scenes/SceneManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/net.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "data/tables/texts/StringProvider.h"
#include "net/NetworkManager.h"
#include "net/web/calls/LogCalls.h"
#include "startup/VelquorSLogic.h"

static const bool s_registersTitle = SceneFactory::Register<SceneTitle>(SceneType::Title);

void SceneTitle::Enter(SceneParamPtr)
{
    NetworkManager::WEB<LogCalls>()->Send_VSL_Funnel(VelquorFunnelType::OnTitle);
    Initialize();
    InitializeUI();
    StringProvider::Instance().initialize();
}

void SceneTitle::Initialize()
{
    VelquorSLogic::ProcessSignIn(StartGameService);
}

void SceneTitle::InitializeUI()
{
    UIManager::Instance->Initialize();
    UIManager::OpenUIAsync(eUIType::V_Title_canvas);
    UIManager::Instance->ShowLoadingScreen(false, /*withPicture=*/false);
}

void SceneTitle::StartGameService()
{
    SceneManager::ChangeCurrentScene(SceneType::Login);
}
