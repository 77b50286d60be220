#pragma once
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"

// The countdown of the match lobbies. It announces the last seconds, and tells the scene when the duel may start.
class CanvasUnit_MatchTimer : public UIBase {
public:
    void Initialize() override;
    void SetReadyTime(float seconds);
    void StartTimer();

    // Sends UINotify_DuelTimerEnd to the scene 2 s later. Only in Single_DuelMatch, a scene that nothing registers yet,
    // do the observers get it instead, and at once.
    void EndTimer();

    // Sends UINotify_DuelTimerEnd to the scene.
    static void StartDuel();

    // Stops without any notice, and cancels one that is pending.
    void ResetTimer();

    void ResumeTimer() { IsWorking = m_fMatchTimer < READY_TIME; }

    void OnFrame() override;

    // The time of a pause counts as elapsed. A countdown that has ended stays so. Nothing calls this yet.
    void PauseTimer() { IsWorking = false; }

    float READY_TIME = 10; // seconds
    bool IsWorking = false;

    // Hides the background when the countdown has ended.
    bool m_isFrameOff = false;
    bool m_isPlaySound = true;      // counts the last seconds aloud
    bool m_isPlayFightSound = true; // calls the start of the fight

private:
    static Routine StartDuelLater(Ref<CanvasUnit_MatchTimer> timer);

    void CancelStart();
    void Announce() const;
    void SetLabels(const std::string& text);

    double m_startTime = 0;
    float m_fMatchTimer = 0;   // seconds elapsed
    int32_t m_currentTime = 0; // seconds shown
    std::optional<RoutineHandle> m_pendingStart;

    Child<SceneObject> m_objTimerBg;
    Child<Text> m_txtTimer;
    std::vector<Ref<Text>> m_txtTimerNumbers;
    FIELDS_OF(CanvasUnit_MatchTimer, UIBase, READY_TIME, m_isFrameOff, m_isPlaySound, m_isPlayFightSound, m_objTimerBg,
              m_txtTimer, m_txtTimerNumbers)
};
