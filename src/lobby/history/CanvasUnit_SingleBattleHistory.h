#pragma once
#include "app/ui/UIBase.h"
#include "data/model/profile/BattleHistoryData.h"
#include "engine/scene/Child.h"
#include "engine/ui/GridCell.h"

#include <optional>

class UIUnit_FighterSlot;
class UIUnit_TierIcon;

// One side of a past battle: its name, its tier and its fighters.
class CanvasUnit_BattleHistoryUserInfo : public UIBase {
public:
    void SetData(const GameData::BattleHistoryTeamInfo& side);

    // Writes the name in the colour of the player's own side.
    void MarkAsOwn(bool isOwn);

private:
    Child<Text> m_txtNickName;
    Child<UIUnit_TierIcon> m_unitTierIcon;
    std::vector<Child<UIUnit_FighterSlot>> m_rawCharacterThumbnail = Parts<UIUnit_FighterSlot>(3);
    FIELDS_OF(CanvasUnit_BattleHistoryUserInfo, UIBase, m_txtNickName, m_unitTierIcon, m_rawCharacterThumbnail)
};

// A past battle of either kind, with the buttons for its rounds and its replay.
class CanvasUnit_SingleBattleHistory : public GridCell {
public:
    void UpdateContent(const GameData::BattleHistoryData& battle);

private:
    void OnClickRepaly();
    void OnClickDetail();

    std::optional<GameData::BattleHistoryData> m_data;

    Child<CanvasUnit_BattleHistoryUserInfo> m_unitUserInfoLeft;
    Child<CanvasUnit_BattleHistoryUserInfo> m_unitUserInfoRight;
    Child<SceneObject> m_objBattleResultWin;
    Child<SceneObject> m_objBattleResultLose;
    Child<SceneObject> m_objBattleResultDraw;
    Child<Text> m_txtDate;
    Child<Text> m_txtFmCount;
    FIELDS_OF(CanvasUnit_SingleBattleHistory, GridCell, m_unitUserInfoLeft, m_unitUserInfoRight, m_objBattleResultWin,
              m_objBattleResultLose, m_objBattleResultDraw, m_txtDate, m_txtFmCount)
    METHODS(CanvasUnit_SingleBattleHistory, OnClickRepaly, OnClickDetail)
};
