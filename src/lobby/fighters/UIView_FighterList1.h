#pragma once
#include "app/ui/UIBase.h"
#include "app/widgets/FighterData.h"
#include "engine/ui/GridCell.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"
#include "lobby/fighters/UIUnit_Fatigue.h"

#include <vector>

// One fighter of the list. A tap opens the fighter's information.
class UIUnit_Fighter : public GridCell {
public:
    void UpdateContent(const FighterData& data);
    void OnClickUnit();

private:
    FighterData m_data;

    Child<SceneObject> m_objFighterInfo;
    Child<Text> m_txtName;
    Child<RawImage> m_rawThumbnail;
    std::vector<Child<SceneObject>> m_objMasteryOnGroup;
    std::vector<Child<SceneObject>> m_objMasteryOffGroup;
    Child<Text> m_txtMasteryTotalLevel;
    Child<SceneObject> m_objReddot;
    Child<UIUnit_FighterFatigueGauge> m_unitFatigue;
    FIELDS_OF(UIUnit_Fighter, GridCell, m_objFighterInfo, m_txtName, m_rawThumbnail, m_objMasteryOnGroup,
              m_objMasteryOffGroup, m_txtMasteryTotalLevel, m_objReddot, m_unitFatigue)
    METHODS(UIUnit_Fighter, OnClickUnit)
};

// Tells how many fighters the player has.
class UIUnit_FighterCount : public UIBase {
public:
    void SetCount(int32_t count) { m_txtFighterCount->text = std::to_string(count); }

private:
    Child<Text> m_txtFighterCount;
    FIELDS_OF(UIUnit_FighterCount, UIBase, m_txtFighterCount)
};

// The grid of the account's fighters, in the order of the fighter table.
class UIView_FighterList1 : public UIBase {
public:
    void Initialize() override;

private:
    void SetupFighterData();

    std::vector<FighterData> m_fighterDatas;

    Child<ScrollGrid> m_fighterList;
    Child<UIUnit_FighterCount> m_fighterCount;
    FIELDS_OF(UIView_FighterList1, UIBase, m_fighterList, m_fighterCount)
};
