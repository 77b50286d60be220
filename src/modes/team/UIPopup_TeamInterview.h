#pragma once
#include "app/ui/UIBase.h"
#include "app/widgets/SpineManager.h"
#include "app/widgets/UIUnit_TypingLabel.h"
#include "battle/ui/results/UIUnit_ResultSound.h"
#include "core/ids.h"

#include <span>

class Multi_DuelModeModel;
class Team;

// Presents the winners of a duel, and lets the winning fighter say a line.
class UIPopup_TeamInterview : public UIBase {
public:
    // Ends when the player has tapped the line away, or when the popup is switched off. After a loss there is no line.
    Routine ShowTeamInterview(Ref<Team> team, int32_t winnerIndex, std::string winnerAccountId, eGameResult result,
                              std::shared_ptr<Multi_DuelModeModel> model);

    // The first tap completes the line, and the next one ends the interview.
    void OnClickTeamInterview();

    bool EscapeEvent() override;

    bool InterviewEnd = false;

private:
    static constexpr const char* INTERVIEW_ANIMATION = "animation2";

    // A fighter's index, and the look that the fight gave it.
    struct Winner {
        int32_t index = 0;
        int32_t preset = 0;
    };

    void SetSpine(std::span<const Winner> fighters);
    void SetUserInfo(const Multi_DuelModeModel& model, std::span<const std::string> accounts,
                     std::string_view teamName);
    void Speak(int32_t fighterIndex, eGameResult result);

    // The winning fighter and its player come first in these lists.
    std::vector<Child<SpineManager>> m_spineManager = Parts<SpineManager>(3);
    std::vector<Child<SceneObject>> m_objUserInfos = Parts<SceneObject>(3);

    Child<SceneObject> m_objTeamNameGroup;
    Child<Text> m_txtTeamName;
    Child<SceneObject> dialog;
    Child<UIUnit_TypingLabel> m_text;
    Child<UIUnit_ResultSound> m_unitResultSound;

    // The template fades this in. The line waits until it is opaque.
    Child<Image> whiteImage;

    FIELDS_OF(UIPopup_TeamInterview, UIBase, m_spineManager, m_objUserInfos, m_objTeamNameGroup, m_txtTeamName, dialog,
              m_text, m_unitResultSound, whiteImage)
    METHODS(UIPopup_TeamInterview, OnClickTeamInterview)
};
