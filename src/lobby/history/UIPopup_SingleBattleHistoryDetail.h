#pragma once
#include "app/ui/PopupBase.h"
#include "lobby/history/CanvasUnit_SingleBattleHistory.h"
#include "lobby/history/RoundInfo.h"

// One side of a round: the fighter, its result and, where that is known, its player.
class UIUnit_SingleBattleRoundInfoSlot : public UIBase {
public:
    void SetSlot(const RoundInfo::Side& side);

private:
    // In the order of BattleResultType: lose, win, draw, disconnect.
    std::vector<Child<SceneObject>> m_objResult = Parts<SceneObject>(4);

    Child<SceneObject> m_objEmptyResult;
    Child<UIUnit_FighterSlot> m_unitFighter;
    Child<SceneObject> m_objCover;
    Child<UIUnit_TierIcon> m_unitTierIcon;
    Child<Text> m_txtNickName;
    FIELDS_OF(UIUnit_SingleBattleRoundInfoSlot, UIBase, m_objResult, m_objEmptyResult, m_unitFighter, m_objCover,
              m_unitTierIcon, m_txtNickName)
};

// One round of a single match or a team match.
class UIUnit_SingleBattleRoundInfo : public GridCell {
public:
    void UpdateContent(const RoundInfo& round);

private:
    Child<Text> m_txtRoundName;
    Child<UIUnit_SingleBattleRoundInfoSlot> m_unitSlotLeft;
    Child<UIUnit_SingleBattleRoundInfoSlot> m_unitSlotRight;
    FIELDS_OF(UIUnit_SingleBattleRoundInfo, GridCell, m_txtRoundName, m_unitSlotLeft, m_unitSlotRight)
};

// Repeats an entry of the battle history, and lists the battle's rounds below it.
class UIPopup_SingleBattleHistoryDetail : public PopupBase {
public:
    static void OpenBattleHistoryDetail(const GameData::BattleHistoryData& battle)
    {
        OpenPopup(&UIPopup_SingleBattleHistoryDetail::SetData, battle);
    }

private:
    void SetData(GameData::BattleHistoryData battle);

    Child<CanvasUnit_SingleBattleHistory> m_unitSingleBattleHistory;
    Child<ScrollGrid> m_scrollView;
    FIELDS_OF(UIPopup_SingleBattleHistoryDetail, PopupBase, m_unitSingleBattleHistory, m_scrollView)
};
