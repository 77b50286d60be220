#include "modes/team/CanvasView_TeamMatch.h"

#include "app/widgets/CanvasUnit_MatchTimer.h"
#include "modes/team/CanvasUnit_TeamMatchUserGroup.h"

REGISTER(CanvasView_TeamMatch, "V_TeamMatchLobby_canvas");

void CanvasView_TeamMatch::SetUserData(const MatchUserList& left, const MatchUserList& right, bool isMyTeamLeft)
{
    m_unitUserGroupLeft->SetData(left, isMyTeamLeft);
    m_unitUserGroupRight->SetData(right, !isMyTeamLeft);
}

void CanvasView_TeamMatch::StartSelectTimer(int32_t seconds)
{
    m_unitMatchTimer->Initialize();
    m_unitMatchTimer->SetReadyTime(static_cast<float>(seconds));
    m_unitMatchTimer->StartTimer();
}

void CanvasView_TeamMatch::StopSelectTimer()
{
    m_unitMatchTimer->ResetTimer();
    m_unitMatchTimer->SetActive(false);
}
