#pragma once
#include "app/ui/UIBase.h"
#include "data/model/match/FighterOrder.h"
#include "data/model/match/MatchUserData.h"
#include "engine/scene/Child.h"

#include <functional>

class CanvasUnit_SingleMatchFighterInfo;

// One fighter with its position in the fighting order.
class CanvasUnit_SingleMatchFighterOrder : public UIBase {
public:
    // Gets the team slot, from 0 on, whether the cell shows a position, and whether it is on the player's side.
    using Click = std::function<void(int32_t slot, bool isSelected, bool isMyPos)>;

    void Initialize() override;
    void SetData(CharacterData::CardPtr character, bool isMyPos, Click onClick);

    // Says which team slot, from 0 on, the cell stands for.
    void SetTurn(int32_t slot) { eTurnType = slot; }

    void SelectTurn(int32_t position);
    void Unselect();
    void ClickBattleTurn();

private:
    void SetSlotState();

    int32_t eTurnType = 0;
    bool bSelected = false;
    bool m_isMyPos = false;
    Click m_onClickCallback;

    Child<CanvasUnit_SingleMatchFighterInfo> m_unitFighterInfo;
    Child<SceneObject> m_objUnSelect;
    Child<SceneObject> m_objSelect;
    Child<Text> m_txtOrder;

    // Further labels that repeat the position.
    std::vector<Ref<Text>> m_txtOrders;

    FIELDS_OF(CanvasUnit_SingleMatchFighterOrder, UIBase, m_unitFighterInfo, m_objUnSelect, m_objSelect, m_txtOrder,
              m_txtOrders)
    METHODS(CanvasUnit_SingleMatchFighterOrder, ClickBattleTurn)
};

// One side's three fighters while their order is chosen.
class CanvasUnit_SingleMatchOrderSelect : public UIBase {
public:
    using Click = CanvasUnit_SingleMatchFighterOrder::Click;

    void Initialize() override;
    void SetFighterInfo(const MatchUserData& user, bool isMyPos, const Click& onClick);

    // Shows each fighter's turn, unless that isn't chosen yet.
    void SetTurn(FighterOrder order);

private:
    std::vector<Child<CanvasUnit_SingleMatchFighterOrder>> m_TurnList = Parts<CanvasUnit_SingleMatchFighterOrder>(3);
    Child<Text> m_txtTeam;
    FIELDS_OF(CanvasUnit_SingleMatchOrderSelect, UIBase, m_TurnList, m_txtTeam)
};
