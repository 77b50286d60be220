#pragma once
#include "app/widgets/CanvasUnit_MatchTimer.h"
#include "modes/single/CanvasUnit_SingleMatchOrderSelect.h"

class CanvasUnit_SingleMatchUserInfo;

// The view in which the player sets the order that the three fighters step in.
class CanvasView_SingleMatchReady : public UIBase {
public:
    using Click = CanvasUnit_SingleMatchOrderSelect::Click;

    void Initialize() override;
    void SetLeftCharacter(const MatchUserData& user, bool isMyPos, const Click& onClick);
    void SetRightCharacter(const MatchUserData& user, bool isMyPos, const Click& onClick);

    // Shows the turns of one side's fighters.
    void SetTurn(bool left, FighterOrder order);

    void SetReadyTime(int32_t seconds) { m_unitMatchTimer->SetReadyTime(static_cast<float>(seconds)); }

    void StartTimer() { m_unitMatchTimer->StartTimer(); }

    void ResumeMatchTimer() { m_unitMatchTimer->ResumeTimer(); }

    void EndTimer() { m_unitMatchTimer->EndTimer(); }

private:
    Child<CanvasUnit_MatchTimer> m_unitMatchTimer;
    Child<CanvasUnit_SingleMatchOrderSelect> leftTeamTurnSelector;
    Child<CanvasUnit_SingleMatchOrderSelect> rightTeamTrunSelector;
    Child<CanvasUnit_SingleMatchUserInfo> m_unitUserInfoLeft;
    Child<CanvasUnit_SingleMatchUserInfo> m_unitUserInfoRight;
    FIELDS_OF(CanvasView_SingleMatchReady, UIBase, m_unitMatchTimer, leftTeamTurnSelector, rightTeamTrunSelector,
              m_unitUserInfoLeft, m_unitUserInfoRight)
};
