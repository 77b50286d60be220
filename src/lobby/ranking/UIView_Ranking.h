#pragma once
#include "app/ui/UIBase.h"
#include "engine/base/Event.h"
#include "engine/scene/Child.h"

class UIPage_UserRanking;
class UIUnit_HelpButton;

// The ranking screen: the page of the players, and the choice of the season.
class UIView_Ranking : public UIBase {
public:
    // The help page about the season's rewards.
    static constexpr int32_t SEASONREWARD_INDEX = 7001;

    // Shows nothing of the previous visit.
    void Initialize() override;

    void InitSeasonList(int32_t currentSeason);

    // Doesn't raise `onChangeSeason`.
    void SelectSeason(int32_t season);

    Event<int32_t> onChangeSeason;
    Child<UIPage_UserRanking> m_pageUserRanking;

private:
    void OnChangeSeason(int32_t option);
    void OnClickDetailInfoHide();

    int32_t m_currentSeason = 0;

    Child<Dropdown> m_dropDownSeason;
    Child<UIUnit_HelpButton> m_helpBtn;
    Child<SceneObject> m_objSeasonEventMark;
    FIELDS_OF(UIView_Ranking, UIBase, m_pageUserRanking, m_dropDownSeason, m_helpBtn, m_objSeasonEventMark)
    METHODS(UIView_Ranking, (OnChangeSeason, m_dropDownSeason), OnClickDetailInfoHide)
};
