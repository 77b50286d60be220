#include "startup/SceneTitleAnimation.h"

#include "app/popups/Notice.h"
#include "app/scenes/LoadManager.h"
#include "app/scenes/SceneFactory.h"
#include "app/scenes/SceneManager.h"
#include "app/sound/VideoHandler.h"
#include "app/ui/UIManager.h"
#include "assets/AssetBundleManager.h"
#include "assets/UIPopup_CheckDownloadBundle.h"
#include "core/ids/net.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "core/text/StringDefine.h"
#include "core/text/ToolsTexts.h"
#include "engine/system/Application.h"
#include "net/NetworkManager.h"
#include "net/web/calls/LogCalls.h"
#include "platform/DeviceInfo.h"
#include "startup/ResourceDownloadFlowController.h"
#include "startup/ScenePatchCanvas.h"

static const bool s_registersTitleAnimation = SceneFactory::Register<SceneTitleAnimation>(SceneType::TitleAnimation);

static int64_t MissingContentBytes()
{
    return AssetBundleManager::GetNeededDownloadSize(AssetBundleManager::BundleListType::Full);
}

void SceneTitleAnimation::Enter(SceneParamPtr args)
{
    if (const auto* param = dynamic_cast<const Param*>(args.get()))
        m_objPatch = param->value;
    LoadingProcess();
}

void SceneTitleAnimation::LoadingProcess()
{
    LoadManager* loader = LoadManager::Instance();
    loader->AddLoadAssetScene("1.TitleScene");
    if (!UIManager::Instance) {
        loader->AddLoadAsset(LoadAssetType::Object, StringDefine::UI_Root_ResourcePath,
                             {.callback = OnLoadUIRoot, .dontRemove = true});
    }
    for (const eUIType element : {eUIType::P_CheckDownloadBundle, eUIType::V_DownloadCDN_canvas,
                                  eUIType::V_TitleAnimation_canvas, eUIType::V_Title_canvas})
        loader->AddLoadAsset(element, StringDefine::ResourcesUIPath);
    StartLoading();
}

void SceneTitleAnimation::OnLoadUIRoot()
{
    Instantiate(AssetBundleManager::Instance()->GetAsset(StringDefine::UI_Root_ResourcePath))->name = "UI_Root";
    UIManager::Instance->Initialize();
}

void SceneTitleAnimation::OnTransitionEnd()
{
    Destroy(m_objPatch);
}

void SceneTitleAnimation::PrepareVideoPlayer()
{
    m_videoHandler = VideoHandler::Create(UIManager::Instance->root(), VideoHandler::Depth::InFront);
    if (!m_videoHandler)
        return VideoEnd();

    // The player ends before this scene does.
    m_videoHandler->SetClipOnSteamingAssetsPath("movies/title-intro.mp4");
    m_videoHandler->Play({m_videoHandler.Get(), [this] { VideoEnd(); }}, {.skippable = true});
    ScenePatchCanvas::HideRoot();
}

void SceneTitleAnimation::VideoEnd()
{
    StartRoutine(ShowTitleIntro());
}

Routine SceneTitleAnimation::ShowTitleIntro()
{
    ScenePatchCanvas::ShowRoot();
    co_await UIManager::WaitForOpenUI(eUIType::V_TitleAnimation_canvas, /*push=*/false);
    m_deleteCamera = true;
}

void SceneTitleAnimation::UpdateScene()
{
    if (!std::exchange(m_deleteCamera, false))
        return;
    ScenePatchCanvas::DestroyAndPurge();
    if (m_videoHandler) {
        m_videoHandler->object->SetActive(false);
        Destroy(m_videoHandler->object);
    }
    PrepareFullDownloadCdnData();
}

void SceneTitleAnimation::Exit()
{
    UpdateScene();
    SceneBase::Exit();
}

void SceneTitleAnimation::PrepareFullDownloadCdnData()
{
    const int64_t needed = MissingContentBytes();
    if (needed < 1)
        return AssetBundleManager::HasOrphanPacks() ? StartCDNDownload() : GoToTitle();

    NetworkManager::WEB<LogCalls>()->Send_VSL_Funnel(VelquorFunnelType::DownloadPopupOpened);
    const auto ask = [needed](UIPopup_CheckDownloadBundle* popup) {
        if (!popup)
            return;
        const bool isMobileData = Application::Machine().network == Reachability::Carrier;
        popup->SetData(isMobileData, Ombrine::Tools::GetProperFileSizeUnitString(needed, /*includeUnit=*/true));
        popup->SetCallback({popup, StartCDNDownload}, {popup, SceneManager::RestartGame});
    };
    UIManager::OpenPopupUIAsync<UIPopup_CheckDownloadBundle>(eUIType::P_CheckDownloadBundle, ask);
}

// Without enough room the confirmation stays, so that the player can free some and try again.
void SceneTitleAnimation::StartCDNDownload()
{
    if (DeviceInfo::GetAvailableSpace(/*external=*/true) < MissingContentBytes())
        return Notice("BuildSystem.NoSpaceWarning.Popup.Text1.Name");
    ResourceDownloadFlowController::StartDownload(GoToTitle);
}

void SceneTitleAnimation::GoToTitle()
{
    SceneManager::ChangeCurrentScene(SceneType::Title);
}
