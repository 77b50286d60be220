#pragma once
#include "modes/matching/FighterPickView.h"

class CanvasUnit_SingleMatchUserInfo;

// The view in which both players of a single match pick their three fighters.
class CanvasView_SingleMatchLobby : public FighterPickView {
public:
    void Initialize() override;

    // Either record may be null.
    void SetTeamInfo(const MatchUserData* mine, const MatchUserData* other, bool isMyPosLeft);

    void GameReady(bool isLeft, bool isReady);

    // The countdown shows and starts two seconds later.
    void StartSelectTimer(int32_t seconds);

    void StopSelectTimer();

private:
    void EnableTimer();

    RoutineHandle m_timerDelay;

    Child<CanvasUnit_SingleMatchUserInfo> m_unitUserInfoLeft;
    Child<CanvasUnit_SingleMatchUserInfo> m_unitUserInfoRight;
    Child<SceneObject> m_objVS;
    FIELDS_OF(CanvasView_SingleMatchLobby, FighterPickView, m_unitUserInfoLeft, m_unitUserInfoRight, m_objVS)
};
