#include "lobby/frame/SceneLobby_Screen.h"

#include "app/messages/Telegram.h"
#include "app/scenes/LoadManager.h"
#include "app/scenes/SceneFactory.h"
#include "app/scenes/SceneManager.h"
#include "app/sound/SoundManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/settings.h"
#include "core/text/StringFormatter.h"
#include "data/tables/system/BgmTable.h"
#include "data/tables/system/HelpTable.h"
#include "engine/scene/World.h"
#include "engine/system/Settings.h"

void SceneLobby_Screen::Register(const LobbyScreen& screen)
{
    SceneFactory::Register(screen.scene, [screen] { return std::make_shared<SceneLobby_Screen>(screen); });
}

void SceneLobby_Screen::Enter(SceneParamPtr args)
{
    Terminate();

    // The controller has to outlive the loading of the screen's engine scene.
    SceneObject* host = SceneObject::Create(std::string(NameOf(m_screen.scene)));
    World::KeepAcrossLoads(host);
    ScreenController* controller = m_screen.make(host);
    if (!controller->Enter(args.get()))
        return Destroy(host);
    m_controller = controller;
    LoadingProcess();
}

void SceneLobby_Screen::LoadingProcess()
{
    const ScreenSpec& spec = m_screen.spec;
    LoadManager* loader = LoadManager::Instance();
    if (!spec.title.empty())
        loader->AddLoadTopMenuAsset();
    if (!spec.engineScene.empty())
        loader->AddLoadAssetScene(spec.engineScene);
    for (const eUIType view : spec.views)
        loader->AddLoadAsset(view);
    m_controller->QueueLoads();
    StartLoading();
}

void SceneLobby_Screen::Initialize()
{
    if (m_screen.spec.music == BGMFileType::None)
        return;
    SoundManager::Instance()->PlayBGM(TableData::BgmTable::GetBGMFileName(m_screen.spec.music), /*loop=*/true,
                                      /*force=*/false, /*saveBGM=*/true);
}

void SceneLobby_Screen::InitializeUI()
{
    SetTopMenu();
    m_controller->OpenUI();
    ShowFirstHelp();
}

void SceneLobby_Screen::SetTopMenu() const
{
    const ScreenSpec& spec = m_screen.spec;
    UIManager& ui = *UIManager::Instance;
    if (!spec.title.empty())
        ui.InitializeTopMenu();
    ui.EnableTopMenu(!spec.title.empty());
    ui.EnableTopmenuBackButton(true);
    if (spec.title.empty())
        return;
    ui.SetTopmenuHelpIndex(spec.help);
    ui.SetTopmenuContentsName(FormatTag(spec.title));
    ui.EnableTopHideBtn(false);
}

void SceneLobby_Screen::ShowFirstHelp() const
{
    const ScreenSpec::FirstHelp& help = m_screen.spec.firstHelp;
    if (help.page == 0 || Settings::GetInt(help.seen) == 1)
        return;
    Settings::Set(help.seen, 1);
    TableData::HelpTable::ShowWebView(help.page);
}

void SceneLobby_Screen::OnTransitionEnd()
{
    if (m_controller)
        m_controller->OnTransitionEnd();
}

void SceneLobby_Screen::HandleMessage(const Telegram& telegram)
{
    SceneBase::HandleMessage(telegram);
    if (m_screen.spec.obeysBackMessage && telegram.message == TelegramMessage::UI::BackButtonClick)
        return EscapeEvent();
    if (m_controller)
        m_controller->HandleMessage(telegram);
}

void SceneLobby_Screen::EscapeEvent()
{
    if (!m_controller || !m_controller->LeaveMode())
        UIManager::Instance->ChangeUI();
}

void SceneLobby_Screen::Terminate()
{
    const Ref<ScreenController> controller = std::exchange(m_controller, nullptr);
    if (!controller)
        return;
    controller->Terminate();
    controller->object->SetActive(false);
    Destroy(controller->object);
}

// --- Nothing calls these yet ---

ScreenController* SceneLobby_Screen::CurrentController()
{
    auto* scene = dynamic_cast<SceneLobby_Screen*>(SceneManager::currentScene());
    if (!scene)
        return nullptr;
    return scene->m_controller;
}
