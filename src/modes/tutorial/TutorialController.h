#pragma once
#include <cstdint>
#include <memory>
#include <vector>

class FailStep;
class ITutorialStep;

// Leads the player through the battle tutorial: a fixed list of steps that runs inside a practice duel. The server
// remembers whether it was finished or skipped, but not how far the player has come.
class TutorialController {
public:
    // The progress that the server keeps for a skipped tutorial.
    static constexpr int32_t SkippedProgress = 99;

    // Changes to the tutorial's duel.
    static void Enter();

    // Is false for a skipped tutorial, and always true when the server has switched the tutorial off.
    static bool IsCompleted();

    // Runs when the duel's views are open. Resets the options, so that the controls are those that the lessons name.
    // The player gets his own back when the lessons end, in whichever way.
    static void Init();

    // Practice calls Start in its first step, and Update in every step.
    static void Start();
    static void Update();

    // Hands a touch of the popup to the current step or, when that has failed, to the failure message.
    static void OnTouch();

    // Shows the failure message, after which the tutorial goes on at step `retIndex`.
    static void OnFail(int32_t retIndex);

    // Starts that step again.
    static void SetCurrentStep(int32_t index);

    // Asks the player, then gives the tutorial up and goes to the lobby.
    static void OnSkip();

    // The current step waits for the player to escape from a combo.
    static bool IsEscapeWaitStep();

    // Nothing calls this yet.
    static int32_t CurrentStepIndex() { return m_currentStep; }

    // The practice that is running, or about to, is the tutorial.
    static inline bool Processing = false;

    // The server reports both with the profile. It sets the first for a skipped tutorial too.
    static inline bool m_isCompleted = false;
    static inline bool IsSkipped = false;

    // The player has chosen the lobby in the last step. Otherwise the duel goes on as a practice.
    static inline bool GoToLobbyOnCompleted = false;

private:
    static void MakeStep();
    static void BecomePractice();

    // Returns null when no tutorial is under way.
    static ITutorialStep* CurrentStep();

    static void DoNext();
    static void Skip();
    static void TutorialEnd();
    static void ResetStatics();

    static std::vector<std::unique_ptr<ITutorialStep>> m_steps;

    // One step, which answers every mistake.
    static std::unique_ptr<FailStep> m_failSteps;

    static inline int32_t m_currentStep = 0;
    static inline bool isStarted = false;
    static const bool s_resets;
};
