#pragma once

// Leads the player through the battle tutorial, which runs inside a practice duel.
struct TutorialController {
    // Runs when the duel's views are open.
    static void Init();

    // Practice calls Start in its first step, and Update in every step.
    static void Start();
    static void Update();

    // The current step waits for the player to escape from a combo.
    static bool IsEscapeWaitStep();

    // The practice that is running, or about to, is the tutorial.
    static inline bool Processing = false;

    // The server reports both with the profile. A skipped tutorial also counts as completed.
    static inline bool m_isCompleted = false;
    static inline bool IsSkipped = false;
};
