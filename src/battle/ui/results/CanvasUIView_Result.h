#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "battle/ui/results/CanvasUIUnit_ResultRound.h"
#include "battle/ui/results/CanvasUIUnit_ResultUserInfo.h"
#include "battle/ui/results/UIUnit_ResultSound.h"
#include "engine/ui/ScrollGrid.h"

class Multi_DuelModeModel;
struct RoundResult;

using UIUnit_ResultScrollView = ScrollGrid;

// Shows who has won a match, and how each round went. A draw is shown as a defeat.
class CanvasUIView_Result : public UIBase {
public:
    // The action runs for the next button and for the back key.
    void SetCallback(Then<> action) { onNextResult = std::move(action); }

    // Null shows nothing. The fighters of the match must still exist.
    void SetData(const Multi_DuelModeModel* model);

    void OnClickNext() { onNextResult(); }

    void OnClickRewardMore();
    bool EscapeEvent() override;

    std::vector<RoundResultData> m_resultDataList;

    Child<SceneObject> m_objTitleResultWin;
    Child<SceneObject> m_objTitleResultLose;
    Child<CanvasUIUnit_ResultUserInfo> m_unitUserInfoLeft;
    Child<CanvasUIUnit_ResultUserInfo> m_unitUserInfoRight;
    Child<Text> m_extraRoundResult;
    Child<UIUnit_ResultScrollView> m_unitResultScrollView;
    Child<UIUnit_ResultSound> m_unitResultSound;
    Ref<AudioSource> m_audioSource;
    FIELDS_OF(CanvasUIView_Result, UIBase, m_objTitleResultWin, m_objTitleResultLose, m_unitUserInfoLeft,
              m_unitUserInfoRight, m_extraRoundResult, m_unitResultScrollView, m_unitResultSound, m_audioSource)
    METHODS(CanvasUIView_Result, OnClickNext, OnClickRewardMore)

private:
    void ShowTitle(const Multi_DuelModeModel& model);
    void ShowUsers(const Multi_DuelModeModel& model);
    void ShowRounds(const Multi_DuelModeModel& model);

    Then<> onNextResult;
};
