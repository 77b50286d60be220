#include "battle/ui/results/UIPage_InGameLoadingScreen.h"

#include "battle/ui/results/SidePanel.h"
#include "core/text/StringFormatter.h"
#include "data/tables/system/TipTable.h"

REGISTER(UIPage_InGameLoadingScreen, "V_InGameLoadingScreen_canvas");

void UIPage_InGameLoadingScreen::Initialize()
{
    UIBase::Initialize();
    m_unitFighterListLeft->Initialize();
    m_unitFighterListRight->Initialize();
}

void UIPage_InGameLoadingScreen::SetData(const std::string& title, const MatchUserData& left,
                                         const MatchUserData& right, bool isMySideLeft)
{
    ChangePos(false);
    SetTitle(title);
    SetTipText();
    m_unitFighterListLeft->SetData(left);
    m_unitFighterListRight->SetData(right);
    const std::string mine = FormatTag("System.DuelUI.Corvane.Match.FighterSelect.MyTeam.Name");
    const std::string theirs = FormatTag("System.DuelUI.Corvane.Match.FighterSelect.Enemy.Name");
    m_txtTeamLeft->text = isMySideLeft ? mine : theirs;
    m_txtTeamRight->text = isMySideLeft ? theirs : mine;
    ColorSidePanel(*m_unitFighterListLeft->m_unitUserInfo->object, isMySideLeft);
    ColorSidePanel(*m_unitFighterListRight->m_unitUserInfo->object, !isMySideLeft);
}

void UIPage_InGameLoadingScreen::SetData(const std::string& title, const std::vector<const MatchUserData*>& left,
                                         const std::vector<const MatchUserData*>& right, bool isMySideLeft)
{
    ChangePos(true);
    SetTitle(title);
    SetTipText();
    m_unitFighterListLeft->SetData(left, isMySideLeft);
    m_unitFighterListRight->SetData(right, !isMySideLeft);
}

void UIPage_InGameLoadingScreen::SetTipText()
{
    m_txTip->text = TableData::TipTable::GetRandomTipText();
}

void UIPage_InGameLoadingScreen::ChangePos(bool isTeamLayout)
{
    m_objInfoGroup->SetActive(!isTeamLayout);
    m_objEntryGroup->transform->SetLocalPosition({0, isTeamLayout ? m_changePosY : 0, 0});
}
