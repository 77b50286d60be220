#pragma once
#include "modes/matching/FighterPickView.h"

class CanvasUnit_TeamMatchUserGroup;

// The view in which each player of a team match picks one fighter.
class CanvasView_TeamMatch : public FighterPickView {
public:
    void SetUserData(const MatchUserList& left, const MatchUserList& right, bool isMyTeamLeft);
    void StartSelectTimer(int32_t seconds);
    void StopSelectTimer();

private:
    Child<CanvasUnit_TeamMatchUserGroup> m_unitUserGroupLeft;
    Child<CanvasUnit_TeamMatchUserGroup> m_unitUserGroupRight;
    FIELDS_OF(CanvasView_TeamMatch, FighterPickView, m_unitUserGroupLeft, m_unitUserGroupRight)
};
