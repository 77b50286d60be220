#pragma once
#include "modes/matching/FighterPickView.h"

class CanvasUnit_SingleMatchUserInfo;

// The view in which both players of a single match pick their three fighters.
class CanvasView_SingleMatchLobby : public FighterPickView {
public:
    // Tells whether the fighter with this card index is among the player's picks.
    using CheckEntry = std::function<bool(int32_t characterCardIndex)>;

    void Initialize() override;

    // Nothing asks the checker yet.
    void SetChecker(CheckEntry entryChecker) { m_entryChecker = std::move(entryChecker); }

    // Either record may be null.
    void SetTeamInfo(const MatchUserData* mine, const MatchUserData* other, bool isMyPosLeft);

    void GameReady(bool isLeft, bool isReady);

    // The countdown shows and starts two seconds later.
    void StartSelectTimer(int32_t seconds);

    void StopSelectTimer();

private:
    void EnableTimer();

    CheckEntry m_entryChecker;
    RoutineHandle m_timerDelay;

    Child<CanvasUnit_SingleMatchUserInfo> m_unitUserInfoLeft;
    Child<CanvasUnit_SingleMatchUserInfo> m_unitUserInfoRight;
    Child<SceneObject> m_objVS;
    FIELDS_OF(CanvasView_SingleMatchLobby, FighterPickView, m_unitUserInfoLeft, m_unitUserInfoRight, m_objVS)
};
