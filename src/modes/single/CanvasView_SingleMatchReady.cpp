#include "modes/single/CanvasView_SingleMatchReady.h"

#include "modes/single/CanvasUnit_SingleMatchUserInfo.h"

REGISTER(CanvasView_SingleMatchReady, "V_SingleMatchReady_canvas");

void CanvasView_SingleMatchReady::Initialize()
{
    UIBase::Initialize();
    m_unitMatchTimer->Initialize();
    m_unitMatchTimer->SetActive(false);
    leftTeamTurnSelector->Initialize();
    rightTeamTrunSelector->Initialize();
}

void CanvasView_SingleMatchReady::SetLeftCharacter(const MatchUserData& user, bool isMyPos, const Click& onClick)
{
    leftTeamTurnSelector->SetFighterInfo(user, isMyPos, onClick);
    m_unitUserInfoLeft->SetMyTeam(isMyPos);
    m_unitUserInfoLeft->SetData(&user);
}

void CanvasView_SingleMatchReady::SetRightCharacter(const MatchUserData& user, bool isMyPos, const Click& onClick)
{
    rightTeamTrunSelector->SetFighterInfo(user, isMyPos, onClick);
    m_unitUserInfoRight->SetMyTeam(isMyPos);
    m_unitUserInfoRight->SetData(&user);
}

void CanvasView_SingleMatchReady::SetTurn(bool left, FighterOrder order)
{
    (left ? leftTeamTurnSelector : rightTeamTrunSelector)->SetTurn(order);
}
