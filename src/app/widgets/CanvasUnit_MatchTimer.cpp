#include "app/widgets/CanvasUnit_MatchTimer.h"

#include "app/messages/MessageDispatcher.h"
#include "app/scenes/SceneManager.h"
#include "app/sound/SoundManager.h"
#include "app/ui/UIManager.h"
#include "assets/AssetBundleManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "core/ids/messages.h"
#include "core/ids/scenes.h"
#include "core/scene/CanvasExts.h"
#include "core/scene/EngineExts.h"
#include "core/text/StringDefine.h"
#include "core/time/Time.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Text.h"

REGISTER(CanvasUnit_MatchTimer);

void CanvasUnit_MatchTimer::Initialize()
{
    UIBase::Initialize();
    IsWorking = false;
}

void CanvasUnit_MatchTimer::SetReadyTime(float seconds)
{
    READY_TIME = seconds;
    m_currentTime = static_cast<int32_t>(seconds);
}

void CanvasUnit_MatchTimer::StartTimer()
{
    SetActive(true);
    m_currentTime = static_cast<int32_t>(READY_TIME);
    EngineExts::SafeSetActive(m_objTimerBg, true);
    SetLabels(std::to_string(m_currentTime));
    m_fMatchTimer = 0;
    m_startTime = Time::realtimeSinceStartup();
    IsWorking = true;
    CancelStart();
}

void CanvasUnit_MatchTimer::OnFrame()
{
    if (!IsWorking)
        return;

    // The display holds while bundles download, and catches up afterwards.
    if (!AssetBundleManager::IsWorking() || InGameManager::Instance()->IsPauseGameTime)
        m_fMatchTimer = static_cast<float>(Time::realtimeSinceStartup() - m_startTime);
    if (m_fMatchTimer >= READY_TIME) {
        MessageDispatcher::DispatchMessageToScene(0, TelegramMessage_Scene::LeftTeamTurnSetting);
        MessageDispatcher::DispatchMessageToScene(0, TelegramMessage_Scene::RightTeamTurnSetting);
        return EndTimer();
    }
    const int32_t remaining = static_cast<int32_t>(READY_TIME) - static_cast<int32_t>(m_fMatchTimer);
    if (std::exchange(m_currentTime, remaining) != remaining)
        Announce();
    SetLabels(std::to_string(m_currentTime));
}

void CanvasUnit_MatchTimer::Announce() const
{
    if (m_isPlaySound && m_currentTime > 0 && m_currentTime <= std::ssize(StringDefine::Announce_CountSound))
        SoundManager::Instance()->PlaySound(StringDefine::Announce_CountSound[m_currentTime - 1]);
    SoundManager::Instance()->PlaySound(StringDefine::BattleCountSound);
}

void CanvasUnit_MatchTimer::EndTimer()
{
    if (IsWorking && m_isPlayFightSound) {
        SoundManager::Instance()->PlaySound(StringDefine::BattleTimeFightVoiceSound);
        SoundManager::Instance()->PlaySound(StringDefine::BattleTimeFightStartSound);
    }
    IsWorking = false;
    m_fMatchTimer = READY_TIME;
    m_currentTime = 0;
    SetLabels("");
    EngineExts::SafeSetActive(m_objTimerBg, !m_isFrameOff);
    if (SceneManager::IsCurrentScene(SceneType::Single_DuelMatch))
        MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage_UI::UINotify_DuelTimerEnd);
    else if (!m_pendingStart && UIManager::Instance)
        m_pendingStart = UIManager::Instance->StartRoutine(StartDuelLater(this));
}

Routine CanvasUnit_MatchTimer::StartDuelLater(Ref<CanvasUnit_MatchTimer> timer)
{
    co_await Seconds(2);
    if (timer)
        timer->m_pendingStart.reset();
    StartDuel();
}

void CanvasUnit_MatchTimer::StartDuel()
{
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage_UI::UINotify_DuelTimerEnd);
}

void CanvasUnit_MatchTimer::ResetTimer()
{
    IsWorking = false;
    m_fMatchTimer = 0;
    m_startTime = 0;
    m_currentTime = 0;
    SetLabels("");
    EngineExts::SafeSetActive(m_objTimerBg, true);
    CancelStart();
}

void CanvasUnit_MatchTimer::CancelStart()
{
    if (m_pendingStart)
        m_pendingStart->Stop();
    m_pendingStart.reset();
}

void CanvasUnit_MatchTimer::SetLabels(const std::string& text)
{
    CanvasExts::SafeSetText(m_txtTimer, text);
    CanvasExts::SafeSetText(m_txtTimerNumbers, text);
}
