#include "lobby/ranking/UIView_Ranking.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Dropdown.h"
#include "lobby/UIUnit_HelpButton.h"
#include "lobby/history/SeasonDropdown.h"
#include "lobby/ranking/UIPage_UserRanking.h"

REGISTER(UIView_Ranking, "V_Ranking_canvas");

void UIView_Ranking::Initialize()
{
    UIBase::Initialize();
    m_helpBtn->SetData(SEASONREWARD_INDEX);
    m_pageUserRanking->HideDetailInfo();
    m_pageUserRanking->ClearUserRankingList();
}

void UIView_Ranking::InitSeasonList(int32_t currentSeason)
{
    m_currentSeason = currentSeason;
    ListSeasons(*m_dropDownSeason, currentSeason, "\n");
}

void UIView_Ranking::SelectSeason(int32_t season)
{
    ::SelectSeason(*m_dropDownSeason, m_currentSeason, season);
    m_objSeasonEventMark->SetActive(season == 1);
}

void UIView_Ranking::OnChangeSeason(int32_t option)
{
    onChangeSeason.Raise(option >= 0 ? m_currentSeason - option : 0);
}

void UIView_Ranking::OnClickDetailInfoHide()
{
    m_pageUserRanking->HideDetailInfo();
}
