#pragma once
#include "app/ui/UIBase.h"
#include "battle/combat/timers/Timer.h"
#include "engine/scene/Child.h"

#include <functional>

// Shows how long the search has been running and how long it should take, with a button that stops it.
class UIUnit_Matching : public UIBase {
public:
    // Doesn't show the part.
    void Initialize() override;

    void Show(bool show) { SetActive(show); }

    void StartTime();
    void SetEstimateTime(int32_t seconds);

    void SetMatchCancelCallback(std::function<void()> cancel) { onMatchCancel = std::move(cancel); }

    void OnClickBackButton();
    void OnFrame() override;

    // Whether the lobby shows its fighter alone. The bar then stands in the middle of the widget.
    bool areMenusHidden = false;

private:
    void TakePlace();

    std::function<void()> onMatchCancel;
    double m_elapseTime = 0; // seconds
    bool m_elapseStarted = false;

    // Where the bar stands in the lobby, beside the fighter, and on the other screens, whose first row it would cover
    // there.
    Vec2 m_lobbyPosition;
    Vec2 m_titleLinePosition;

    Child<Text> m_txtElapseTime;
    Child<Text> m_txtEstimateTime;
    FIELDS_OF(UIUnit_Matching, UIBase, m_lobbyPosition, m_titleLinePosition, m_txtElapseTime, m_txtEstimateTime)
    METHODS(UIUnit_Matching, OnClickBackButton)
};

// Asks the player to accept a match that was found, and declines it when the countdown ends.
class UIUnit_MatchingAccept : public UIBase {
public:
    // Doesn't show the part.
    void Initialize() override;

    // Hiding also brings the music back to its full volume.
    void Show(bool show);

    // Starts the countdown, and turns the music down.
    void ApplyAcceptLimitTimer(int32_t seconds);

    void StopAcceptLimitTimer() { m_acceptLimitTimer.Stop(); }

    void SetCallback(std::function<void(bool accept)> answer) { onAccept = std::move(answer); }

    // Returns the voice that calls out this second, or 0 when there is none.
    static UISoundFileType GetSecondUISound(int32_t second);

    void OnClickAccept() { Answer(true); }

    void OnClickDeny() { Answer(false); }

    void OnFrame() override;

private:
    void SetAcceptLimitTime(float remainingSeconds);
    void Answer(bool accept);

    std::function<void(bool)> onAccept;
    Timer m_acceptLimitTimer;

    // The second that the labels show, or -1.
    int32_t m_prevSeconds = -1;

    std::vector<Child<Text>> m_txtAcceptLimit;
    Child<SceneObject> m_objBtm;
    Child<SceneObject> m_objWaitAccept;
    Child<Button> m_btnDeny;
    FIELDS_OF(UIUnit_MatchingAccept, UIBase, m_txtAcceptLimit, m_objBtm, m_objWaitAccept, m_btnDeny)
    METHODS(UIUnit_MatchingAccept, OnClickAccept, OnClickDeny)
};

// The matching widget, which floats over the lobby's screens. MatchingController drives it.
class UIUnit_BattleMatch : public UIBase {
public:
    // Shows the widget with both parts hidden.
    void Initialize() override;

    void ShowMatching(bool show);
    void ShowMatchingAccept(bool show);
    void StartMatching(std::function<void()> stop, int32_t waitingSeconds);
    void StartMatchingAccept(int32_t limitSeconds, std::function<void(bool accept)> answer);

    void SetStopAction(std::function<void()> stop) { m_unitMatching->SetMatchCancelCallback(std::move(stop)); }

    void StopMatchingAcceptTimer() { m_unitMatchAccept->StopAcceptLimitTimer(); }

    void ChangeTopPivot() { MoveBody(m_topPivot, 0); }

    void ChangeBottomPivot() { MoveBody(m_btmPivot, 0); }

    // Turns the widget for a device that is held upright.
    void ChangeRightPivot() { MoveBody(m_rightPivot, 90); }

private:
    void MoveBody(SceneObject* pivot, float degrees);

    Child<UIUnit_Matching> m_unitMatching;
    Child<UIUnit_MatchingAccept> m_unitMatchAccept;
    Child<SceneObject> m_body;
    Child<SceneObject> m_topPivot;
    Child<SceneObject> m_btmPivot;
    Child<SceneObject> m_rightPivot;
    FIELDS_OF(UIUnit_BattleMatch, UIBase, m_unitMatching, m_unitMatchAccept, m_body, m_topPivot, m_btmPivot,
              m_rightPivot)
};
