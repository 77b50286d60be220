#include "app/scenes/SceneManager.h"

#include "app/messages/MessageDispatcher.h"
#include "app/scenes/SceneBase.h"
#include "app/scenes/SceneFactory.h"
#include "app/sound/SoundManager.h"
#include "app/ui/Then.h"
#include "app/ui/UIManager.h"
#include "assets/DownloadManager.h"
#include "core/ids/scenes.h"
#include "engine/system/Application.h"

#include <ranges>

// What these scenes offer must be what the server knows, so they need the latest tables.
static constexpr SceneType checkTableScenes[] = {SceneType::Lobby_Gacha, SceneType::Shop,
                                                 SceneType::Multi_SingleMatchLobby, SceneType::Multi_TeamMatchLobby};

SceneManager::~SceneManager() = default;

void SceneManager::OnCreated()
{
    Application::paused.Add(this, [](bool isPaused) {
        MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::Scene::ApplicationFocus, !isPaused);
    });
}

void SceneManager::OnFrame()
{
    m_leftScenes.clear();
    if (m_currentScene)
        m_currentScene->UpdateScene();
}

std::shared_ptr<SceneBase> SceneManager::CreateScene(SceneType sceneType)
{
    const SceneFactory::Maker make = SceneFactory::MakerOf(sceneType);
    if (!make)
        throw std::runtime_error("SceneBase not found: " + std::string(NameOf(sceneType)));
    return make();
}

std::shared_ptr<SceneBase> SceneManager::GetScene(SceneType sceneType)
{
    if (!m_sceneList.contains(sceneType))
        m_sceneList.emplace(sceneType, CreateScene(sceneType));
    return m_sceneList.at(sceneType);
}

// --- Changing scenes ---

void SceneManager::ChangeCurrentScene(SceneType sceneType, bool loadingImage, LoadingTipType tipType,
                                      SceneParamPtr args)
{
    const Change change{sceneType, loadingImage, tipType, std::move(args)};
    if (std::ranges::find(checkTableScenes, sceneType) == std::end(checkTableScenes))
        return Instance()->InternalChangeCurrentScene(change);

    // Only a match that has been found takes the player away from a scene that he has entered during the check.
    const bool isTapped = sceneType == SceneType::Lobby_Gacha || sceneType == SceneType::Shop;
    const std::function<void()> isCurrent = [manager = Ref(Instance()), change, isTapped, visit = Visit()] {
        if (manager && !(isTapped && visit.IsOver()))
            manager->InternalChangeCurrentScene(change);
    };
    DownloadManager::Instance()->CheckTableVersion(isCurrent);
}

void SceneManager::InternalChangeCurrentScene(const Change& change)
{
    if (m_currentSceneType == SceneType::Lobby)
        SoundManager::ReadyForPlayBGM = true;
    if (m_currentScene && change.sceneType == m_currentSceneType)
        return;

    // For a type without a scene this throws, before anything has been released.
    GetScene(change.sceneType);

    if (m_currentScene)
        m_currentScene->Release();
    if (CheckPrevScene(change.sceneType)) {
        ChangeParam(change.sceneType, change.args);
    } else {
        SaveSceneStack({.sceneType = change.sceneType,
                        .args = change.args,
                        .prevSceneType = m_currentSceneType,
                        .prevSceneBgm = SoundManager::Instance()->GetBGMFullPath()});
    }
    DoEnterScene(change);
}

void SceneManager::ChangePreviousScene(SceneType sceneType, bool loadingImage, LoadingTipType tipType,
                                       SceneParamPtr args)
{
    SceneManager& self = *Instance();
    if (self.m_enteringScene)
        return;
    if (CheckPrevScene(self.m_currentSceneType))
        RemovePreviousPop();
    if (self.m_previousSceneStack.empty())
        return ChangeCurrentScene(sceneType, loadingImage, tipType, std::move(args));

    const SaveSceneInfo entry = self.m_previousSceneStack.back();
    if (entry.sceneType != sceneType || !args)
        args = entry.args;
    if (self.m_currentScene)
        self.m_currentScene->Exit();
    self.DoEnterPrevScene({entry.sceneType, loadingImage, tipType, std::move(args)});
}

void SceneManager::UpdateCurrentScene(SceneType sceneType, bool loadingImage, LoadingTipType tipType,
                                      SceneParamPtr args)
{
    RemovePreviousPop();
    if (IsCurrentScene(sceneType))
        Instance()->m_currentSceneType = IsInGameSceneCurrent() ? SceneType::Single_DummyInGame : SceneType::None;
    ChangeCurrentScene(sceneType, loadingImage, tipType, std::move(args));
}

void SceneManager::GotoLobby()
{
    if (IsInstantiated())
        ChangeCurrentScene(SceneType::Lobby, /*loadingImage=*/true, LoadingTipType::Lobby);
}

// --- The stack ---

void SceneManager::ChangeCurrentSceneStack(SceneType sceneType, SceneParamPtr args)
{
    const std::vector<SaveSceneInfo>& stack = Instance()->m_previousSceneStack;
    SaveSceneInfo entry = stack.empty() ? SaveSceneInfo{} : stack.back();
    entry.sceneType = sceneType == SceneType::None ? currentSceneType() : sceneType;
    entry.args = std::move(args);
    RemovePreviousPop();
    SaveSceneStack(std::move(entry));
}

void SceneManager::ChangeParam(SceneType sceneType, SceneParamPtr args)
{
    if (CheckPrevScene(sceneType))
        Instance()->m_previousSceneStack.back().args = std::move(args);
}

void SceneManager::SaveSceneStack(SaveSceneInfo entry)
{
    if (!currentScene() || IsInGameSceneCurrent())
        entry.prevSceneBgm.clear();
    Instance()->m_previousSceneStack.push_back(std::move(entry));
}

void SceneManager::RemoveSceneStackTo(SceneType sceneType)
{
    while (!CheckPrevScene(sceneType))
        if (!RemovePreviousPop())
            return;
}

bool SceneManager::RemovePreviousPop()
{
    std::vector<SaveSceneInfo>& stack = Instance()->m_previousSceneStack;
    if (stack.empty())
        return false;
    stack.pop_back();
    return true;
}

bool SceneManager::CheckPrevScene(SceneType sceneType)
{
    if (!IsInstantiated())
        return false;
    const std::vector<SaveSceneInfo>& stack = Instance()->m_previousSceneStack;
    return !stack.empty() && stack.back().sceneType == sceneType;
}

void SceneManager::ClearScene()
{
    Instance()->m_sceneList.clear();
    Instance()->m_previousSceneStack.clear();
    if (UIManager::IsInstantiated())
        UIManager::Instance->CloseAllUI();
}

void SceneManager::ClearSceneOnLobby()
{
    ClearScene();
    SaveSceneStack({.sceneType = SceneType::Lobby});
}

// --- The current scene ---

SceneBase* SceneManager::currentScene()
{
    return IsInstantiated() ? Instance()->m_currentScene.get() : nullptr;
}

SceneType SceneManager::currentSceneType()
{
    return IsInstantiated() ? Instance()->m_currentSceneType : SceneType::None;
}

SceneType SceneManager::escapeSceneType()
{
    return IsInstantiated() ? Instance()->m_escapeSceneType : SceneType::None;
}

bool SceneManager::IsInGameSceneCurrent()
{
    const SceneBase* scene = currentScene();
    return scene && scene->IsInGameScene();
}

bool SceneManager::IsEnteringScene()
{
    return IsInstantiated() && Instance()->m_enteringScene;
}

const ContentGuideBase* SceneManager::CurrentContentGuide()
{
    SceneBase* scene = currentScene();
    return scene ? scene->ContentGuide() : nullptr;
}

void SceneManager::ReflashedUI()
{
    if (SceneBase* scene = currentScene())
        scene->ReflashedUI();
}

void SceneManager::ProcessBackButton()
{
    if (SceneBase* scene = currentScene())
        scene->EscapeBackButton();
}

// --- Nothing calls these yet ---

bool SceneManager::IsPreviousScene(SceneType sceneType)
{
    if (!IsInstantiated())
        return false;
    const std::vector<SaveSceneInfo>& stack = Instance()->m_previousSceneStack;
    return stack.size() >= 2 && stack[stack.size() - 2].sceneType == sceneType;
}

std::string SceneManager::ScenePath()
{
    std::string path;
    if (!IsInstantiated())
        return path;
    for (const SaveSceneInfo& entry : Instance()->m_previousSceneStack | std::views::reverse)
        path += (path.empty() ? "" : ",") + std::to_string(static_cast<int32_t>(entry.sceneType));
    return path;
}

SceneBase* SceneManager::EscapeScene()
{
    return IsInstantiated() ? Instance()->m_escapeScene.get() : nullptr;
}

void SceneManager::CreateArk()
{
    SceneManager& self = *Instance();
    if (!self.m_arkObject)
        self.m_arkObject = SceneObject::Create("A.R.K", self.transform);
}

void SceneManager::Embark(Transform* passenger)
{
    if (!passenger)
        return;
    CreateArk();
    passenger->SetParent(Instance()->m_arkObject->transform, Keep::Local);
}

void SceneManager::Embark(SceneObject* passenger)
{
    if (passenger)
        Embark(passenger->transform);
}

void SceneManager::DisembarkAll()
{
    if (const Ref<SceneObject> ark = Instance()->m_arkObject)
        for (Transform* passenger : std::vector(ark->transform->Children()))
            World::MoveToActiveScene(passenger->object);
    DestroyArk();
}

void SceneManager::DestroyArk()
{
    Destroy(std::exchange(Instance()->m_arkObject, nullptr));
}
