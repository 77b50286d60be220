#include "battle/combat/managers/InGameManager.h"

#include "app/messages/MessageDispatcher.h"
#include "app/scenes/SceneManager.h"
#include "app/services/GameDefine.h"
#include "app/ui/UIManager.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/managers/CameraManager.h"
#include "battle/combat/managers/CharacterUpdateManager.h"
#include "battle/combat/movement/MovementServiceLocator.h"
#include "battle/combat/projectiles/ProjectileManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/fighter/Character.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/netcode/snapshots/SimulationCallBackManager.h"
#include "battle/ui/input/InputController.h"
#include "battle/ui/input/UIActionButton.h"
#include "core/ids/scenes.h"
#include "core/ids/tables.h"
#include "core/math/FloatCompare.h"
#include "core/time/Time.h"
#include "core/time/TimeScaler.h"
#include "core/time/ToolsWaits.h"
#include "data/model/match/BaseRule.h"
#include "data/model/match/InGameData.h"
#include "data/tables/battle/GameInfoModeTable.h"
#include "engine/base/Reset.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"

REGISTER(InGameManager);

static const bool s_resetsBattleMode = OnReset([] { InGameManager::ModeType = ModeType::None; });

InGameManager::InGameManager() : m_simulationCallback(std::make_unique<SimulationCallBackManager>()) {}

InGameManager::~InGameManager() = default;

void InGameManager::OnCreated()
{
    Application::paused.Add(this, [this](bool isPaused) { OnApplicationPause(isPaused); });
}

void InGameManager::Initialize()
{
    isUltimateSkill = false;
    gameStart = false;
    gameInProgress = false;
    playStarted = false;
    UsedPassiveBuff = false;
    FinaleEffectInProgress = false;
    m_isGameEnded = false;
    CharacterUpdateManager::Instance()->SetEnabled(true);
    const bool isPractice = NetCodeManager::GetService()->netCodeType == SyncSimulation::NetCodeType::Practice;
    InGameData = std::make_shared<::InGameData>(isPractice);
    ResetHitReduceCountUltimateSkill =
        TableData::GameInfoModeTable::GetBool(GameInfoModeType::ResetHitReduceCountUltimateSkill, false);

    // No step of the fight has to make room then.
    m_hiddenLayers.reserve(512);
}

void InGameManager::ClearAll()
{
    RestoreLayers();
    ModeType = ids::ModeType::None;
    ResetStats();
    ClearAllTeam();
    ClearAllActors();
    ClearShaderList();
    m_duelInterfaceView = nullptr;
    m_controllerView = nullptr;
    ProjectileManager::Instance()->Clear();
    MovementServiceLocator::Instance()->Release();
    gameStart = false;
    SetGameEnd(true);
    CameraManager::Instance()->Release();
    m_simulationCallback->ClearCallBack();
    m_ruleData.reset();
    if (InGameData)
        InGameData->Release();
}

void InGameManager::LocalUpdate()
{
    ExpireColliders();
    if (!m_ignoreTimeScaler)
        TimeScaler::Update();
    m_simulationCallback->Update();
}

void InGameManager::OnFrame()
{
    ++frameCount;
    accumTimeForFrame += Clock::Delta();
    if (accumTimeForFrame < 1)
        return;
    averageFrame = std::exchange(frameCount, 0);
    accumTimeForFrame = 0;
}

void InGameManager::OnApplicationPause(bool isPaused)
{
    if (!isPaused)
        return GameDefine::OnAppForeground();
    GameDefine::OnAppBackground();
    ResetJoystick();
}

void InGameManager::ResetJoystick()
{
    Character* fighter = currentControlCharacter();
    if (fighter && fighter->inputController && SceneManager::IsInGameSceneCurrent())
        fighter->inputController->ResetJoystick();
}

const IGameRuleData* InGameManager::RuleData() const
{
    if (!m_ruleData)
        m_ruleData = std::make_shared<BaseRule>();
    return m_ruleData.get();
}

void InGameManager::SetGameTime()
{
    SetGameTime(static_cast<float>(RuleData()->PlayTime()));
}

void InGameManager::StartGameTime()
{
    if (!playStarted) {
        IsPauseGameTime = false;
        InitTime.Raise();
        gameStart = true;
        gameInProgress = true;
        playStarted = true;
    }
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::StartGameTime);
}

void InGameManager::StopGameTime()
{
    gameStart = false;
    playStarted = false;
}

static float SecondsLeftOf(float total, float used)
{
    return FloatCompare::LessOrEqualTo(total, used) ? 0 : total - used;
}

float InGameManager::DuelGetRemainGameTime() const
{
    return SecondsLeftOf(m_totalGameTime, NetCodeManager::GetService()->GetPastGameTIme());
}

float InGameManager::GetPlayTime(bool) const
{
    return SecondsLeftOf(m_totalGameTime, DuelGetRemainGameTime());
}

void InGameManager::SetGameEnd(bool isEnded)
{
    m_isGameEnded = isEnded;
    if (!isEnded)
        return;
    playStarted = false;
    UsedPassiveBuff = false;
}

Routine InGameManager::SetSlow(float scale, float duration)
{
    const uint32_t request = TimeScaler::StartScale(scale, duration);
    co_await Ombrine::Tools::WaitForRealSeconds(duration);
    TimeScaler::EndScale(request, TimeScaler::DefaultTimeScale);
}

// Sees to it that a running skill ends: it isn't frozen, nothing follows it, and a charge or an endless loop is given
// up.
static Routine LetSkillRunOut(Ref<Character> fighter)
{
    // What still runs after that many seconds would never end, such as a skill whose own effect starts it again.
    constexpr float LongestSkill = 10;
    float waited = 0;
    while (fighter && fighter->animationDriver && fighter->animationDriver->IsPlaying(AnimationState::Attack)) {
        if (FloatCompare::LessOrEqualTo(fighter->animationDriver->GetAnimationSpeed(), 0.1f))
            fighter->animationDriver->SetSpeed(1);
        if (fighter->inputController)
            fighter->inputController->ReceiveButton()->state = AnimationState::None;
        if (fighter->battle)
            fighter->battle->ClearReservedData();
        Skill* skill = fighter->currentSkill();
        const bool isEndless = skill && (skill->IsChargingLoop() || (skill->m_isLoop && skill->TotalLoopCount() == -1));
        if (isEndless || waited > LongestSkill) {
            if (skill)
                skill->CancelSkill(false, false);
            co_return;
        }
        co_await NextFrame();
        waited += Time::unscaledDeltaTime();
    }
}

Routine InGameManager::PVPWaitSkillEnd()
{
    // Both begin at once. One after the other, a loop would be given up at another place on each client.
    std::vector<RoutineHandle> skills;
    for (Character* fighter : {currentControlCharacter(), currentOtherCharacter()})
        if (fighter)
            skills.push_back(fighter->StartRoutine(LetSkillRunOut(fighter)));
    for (const RoutineHandle& skill : skills)
        while (skill.IsRunning())
            co_await NextFrame();
    co_await Seconds(0.1);
}

// --- Nothing calls these yet ---

void InGameManager::OnGameOut(SceneType scene)
{
    ProcessGameOut();
    SceneManager::ChangePreviousScene(scene, true, LoadingTipType::None, nullptr);
}

void InGameManager::ProcessGameOut()
{
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::Scene::ShowIngameUI, false);
    if (UIManager::Instance)
        UIManager::Instance->HideAllControllers();
    ModeType = ids::ModeType::None;
}
