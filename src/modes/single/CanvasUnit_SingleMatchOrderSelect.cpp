#include "modes/single/CanvasUnit_SingleMatchOrderSelect.h"

#include "engine/ui/Text.h"
#include "modes/matching/FighterPickView.h"
#include "modes/single/CanvasUnit_SingleMatchFighterInfo.h"

REGISTER(CanvasUnit_SingleMatchFighterOrder);
REGISTER(CanvasUnit_SingleMatchOrderSelect);

void CanvasUnit_SingleMatchFighterOrder::Initialize()
{
    UIBase::Initialize();
    Unselect();
    m_txtOrder->text = "";
    m_unitFighterInfo->Initialize();
}

void CanvasUnit_SingleMatchFighterOrder::SetData(CharacterData::CardPtr character, bool isMyPos, Click onClick)
{
    m_onClickCallback = std::move(onClick);
    m_isMyPos = isMyPos;
    m_unitFighterInfo->SetSlotState(isMyPos, /*showOutline=*/isMyPos);
    m_unitFighterInfo->SetData(std::move(character));
    SetSlotState();
}

void CanvasUnit_SingleMatchFighterOrder::SetSlotState()
{
    const bool isAsking = m_isMyPos && !bSelected;
    ShowByScale(m_objUnSelect, isAsking);
    m_objSelect->SetActive(bSelected);
    m_unitFighterInfo->ShowOutlineTween(isAsking);
}

void CanvasUnit_SingleMatchFighterOrder::SelectTurn(int32_t position)
{
    bSelected = true;
    SetSlotState();
    m_txtOrder->text = std::to_string(position);
    for (Text* label : m_txtOrders)
        label->text = std::to_string(position);
}

void CanvasUnit_SingleMatchFighterOrder::Unselect()
{
    bSelected = false;
    SetSlotState();
}

// The callback runs from a copy, because it fills this cell anew.
void CanvasUnit_SingleMatchFighterOrder::ClickBattleTurn()
{
    if (const Click click = m_onClickCallback)
        click(eTurnType, bSelected, m_isMyPos);
}

void CanvasUnit_SingleMatchOrderSelect::Initialize()
{
    UIBase::Initialize();
    for (int32_t slot = 0; slot < std::ssize(m_TurnList); ++slot) {
        m_TurnList[slot]->SetTurn(slot);
        m_TurnList[slot]->Initialize();
    }
}

void CanvasUnit_SingleMatchOrderSelect::SetFighterInfo(const MatchUserData& user, bool isMyPos, const Click& onClick)
{
    for (int32_t slot = 0; slot < std::ssize(m_TurnList); ++slot)
        m_TurnList[slot]->SetData(user.GetCharacter(slot), isMyPos, onClick);
    m_txtTeam->text = TeamCaption(isMyPos);
}

void CanvasUnit_SingleMatchOrderSelect::SetTurn(FighterOrder order)
{
    for (int32_t slot = 0; slot < std::ssize(m_TurnList); ++slot) {
        if (const int32_t turn = order.TurnOf(slot); turn != 0)
            m_TurnList[slot]->SelectTurn(turn);
        else
            m_TurnList[slot]->Unselect();
    }
}
