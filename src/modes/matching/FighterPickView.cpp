#include "modes/matching/FighterPickView.h"

#include "app/widgets/CanvasUnit_MatchTimer.h"
#include "core/text/StringFormatter.h"
#include "lobby/events/EventPageManager.h"
#include "lobby/fighters/UIUnit_Fatigue.h"
#include "modes/single/CanvasPage_SingleMatchFighterList.h"

REGISTER(FighterPickView);

std::string TeamCaption(bool isMyTeam)
{
    return FormatTag(isMyTeam ? "System.DuelUI.Corvane.Match.FighterSelect.MyTeam.Name"
                              : "System.DuelUI.Corvane.Match.FighterSelect.Enemy.Name");
}

void FighterPickView::Initialize()
{
    UIBase::Initialize();
    m_isMoreList = false;
    m_pageFighterList->Initialize();
    m_unitMatchTimer->SetActive(false);
    EnableBody(false);
}

void FighterPickView::UpdateSelectData(const CharacterData::CardList& characters)
{
    m_pageFighterList->UpdateSelectData(characters);
}

void FighterPickView::SetAccountFatigue(int32_t budget, int32_t cost, int32_t current, int32_t max)
{
    const bool isLocked = !EventPageManager::Instance()->IsBattlePassBenefit();
    const auto share = [max](int32_t points) { return max > 0 ? static_cast<float>(points) / max : 0; };
    m_unitAccountFatigue->SetData(share(budget), share(current), budget, max, isLocked);
    m_pageFighterList->UpdateData(budget, cost);
    m_objAccountFatigueLock->SetActive(isLocked);
}

void FighterPickView::OnClickFighterList()
{
    m_isMoreList = !m_isMoreList;
    ChangeFighterListBg();
}

void FighterPickView::ChangeFighterListBg()
{
    m_pageFighterList->ChangeBg(m_isMoreList);
}
