#pragma once
#include "core/ids.h"

#include <string>

class Character;
class UIPopup_Tutorial;
class UIUnit_Practice;
class UIView_Controller;
class UIView_DuelInterface;

// The buttons of the pad that a lesson lets the player use.
enum class PadGroup { None, Combo, ActiveSkills, Finish, Ultimate, Guard, Roll, Escape, MaxMode, All };

// What the tutorial's steps see of their duel, and do to it. An operation does nothing when the view that it needs is
// not loaded.
struct TutorialDuel {
    // These return null when the view is not loaded.
    static UIPopup_Tutorial* Popup();
    static UIView_DuelInterface* Hud();
    static UIView_Controller* Pad();

    // These return null outside of a duel.
    static Character* Pupil();
    static Character* Opponent();

    // One release undoes any number of holds.
    static void HoldInput();
    static void ReleaseInput();

    static void EnableOnly(PadGroup group);

    // Makes the pupil and the pad take over the options that hold now.
    static void FollowOptions();

    // The guide is the line in the HUD that says what to do.
    static void ShowGuide(const std::string& text);
    static void ClearGuide();

    // Shows or hides the practice panel and the pause button.
    static void ShowPracticeTools(bool show);

    // Moves the fighters only while both are idle.
    static void ResetPositions();

    static void FillRage();
    static void SetOpponentBehaviour(NetCodePracticeType behaviour);

    // Tells whether the opponent is reeling from the pupil's skill in that slot, or from one of its follow-ups.
    static bool IsOpponentHitBy(SkillSlotType slot);

    // Tells whether the pupil is in the middle of that skill, or of one of its follow-ups.
    static bool IsPupilCasting(SkillSlotType slot);

private:
    static UIUnit_Practice* PracticeTools();
};
