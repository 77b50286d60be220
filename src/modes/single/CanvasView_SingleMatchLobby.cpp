#include "modes/single/CanvasView_SingleMatchLobby.h"

#include "app/widgets/CanvasUnit_MatchTimer.h"
#include "modes/single/CanvasUnit_SingleMatchUserInfo.h"

REGISTER(CanvasView_SingleMatchLobby, "V_SingleMatchLobby_canvas");

void CanvasView_SingleMatchLobby::Initialize()
{
    FighterPickView::Initialize();
    StopSelectTimer();
    m_entryChecker = nullptr;
    m_unitUserInfoLeft->Initialize();
    m_unitUserInfoRight->Initialize();
    m_objVS->SetActive(true);
}

void CanvasView_SingleMatchLobby::SetTeamInfo(const MatchUserData* mine, const MatchUserData* other, bool isMyPosLeft)
{
    m_unitUserInfoLeft->SetMyTeam(isMyPosLeft);
    m_unitUserInfoLeft->SetData(isMyPosLeft ? mine : other);
    m_unitUserInfoRight->SetMyTeam(!isMyPosLeft);
    m_unitUserInfoRight->SetData(isMyPosLeft ? other : mine);
}

void CanvasView_SingleMatchLobby::GameReady(bool isLeft, bool isReady)
{
    (isLeft ? m_unitUserInfoLeft : m_unitUserInfoRight)->SetGameReady(isReady);
}

void CanvasView_SingleMatchLobby::StartSelectTimer(int32_t seconds)
{
    m_unitMatchTimer->SetReadyTime(static_cast<float>(seconds));
    m_timerDelay.Stop();
    m_timerDelay = After(2, [this] { EnableTimer(); });
}

void CanvasView_SingleMatchLobby::EnableTimer()
{
    m_objVS->SetActive(false);
    m_unitMatchTimer->Initialize();
    m_unitMatchTimer->StartTimer();
}

void CanvasView_SingleMatchLobby::StopSelectTimer()
{
    m_timerDelay.Stop();
    m_unitMatchTimer->ResetTimer();
    m_unitMatchTimer->SetActive(false);
}
