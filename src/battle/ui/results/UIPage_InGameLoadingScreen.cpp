#include "battle/ui/results/UIPage_InGameLoadingScreen.h"

#include "core/text/StringFormatter.h"
#include "data/tables/system/TipTable.h"
#include "engine/math/Palette.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"

REGISTER(UIPage_InGameLoadingScreen, "V_InGameLoadingScreen_canvas");

// Other content may have no panel behind the player.
static void ColorPanel(const UIUnit_InGameLoadingScreenFighterList& side, bool isMine)
{
    if (Image* panel = side.m_unitUserInfo->object->Get<Image>())
        panel->color = isMine ? engine::palette::Blue : engine::palette::Red;
}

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
    ColorPanel(*m_unitFighterListLeft, isMySideLeft);
    ColorPanel(*m_unitFighterListRight, !isMySideLeft);
}

void UIPage_InGameLoadingScreen::SetData(const std::string& title, const std::vector<const MatchUserData*>& left,
                                         const std::vector<const MatchUserData*>& right, bool)
{
    ChangePos(true);
    SetTitle(title);
    SetTipText();
    m_unitFighterListLeft->SetData(left);
    m_unitFighterListRight->SetData(right);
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
