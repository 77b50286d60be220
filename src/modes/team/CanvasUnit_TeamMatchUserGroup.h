#pragma once
#include "app/ui/UIBase.h"
#include "core/ids/account.h"
#include "core/ids/lobby.h"
#include "data/model/match/MatchUserData.h"
#include "engine/scene/Child.h"

class CanvasUnit_SingleMatchFighterInfo;
class UIUnit_TierIcon;

// One member of a team, with the picked fighter and its turn.
class CanvasUnit_TeamMatchUserSlot : public UIBase {
public:
    void Initialize() override;

    void SetEmpty() { SetData(nullptr, "", AccountTierGrade::None, SlotSequence::Max); }

    void SetData(CharacterData::CardPtr fighter, const std::string& nickname, AccountTierGrade tier,
                 SlotSequence position);
    void SetSlotState(bool isMyTeam, bool showOutline);

private:
    Child<CanvasUnit_SingleMatchFighterInfo> m_unitFighterInfo;
    Child<UIUnit_TierIcon> m_unitTierIcon;
    Child<Text> m_txtNickname;
    Child<Text> m_txtSeq;
    FIELDS_OF(CanvasUnit_TeamMatchUserSlot, UIBase, m_unitFighterInfo, m_unitTierIcon, m_txtNickname, m_txtSeq)
};

// One side of a team match, with its members in fighting order.
class CanvasUnit_TeamMatchUserGroup : public UIBase {
public:
    // A team slot without a member stays empty.
    void SetData(const MatchUserList& members, bool isMyTeam);

private:
    std::vector<Child<CanvasUnit_TeamMatchUserSlot>> m_unitUserSlots = Parts<CanvasUnit_TeamMatchUserSlot>(3);
    Child<Text> m_txtTeam;
    Child<SceneObject> m_objTeamNameEffect;
    FIELDS_OF(CanvasUnit_TeamMatchUserGroup, UIBase, m_unitUserSlots, m_txtTeam, m_objTeamNameEffect)
};
