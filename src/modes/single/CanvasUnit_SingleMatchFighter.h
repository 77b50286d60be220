#pragma once
#include "app/widgets/FighterData.h"
#include "engine/scene/Child.h"
#include "engine/ui/GridCell.h"

class UIUnit_FighterFatigueGauge;

// One fighter's card: a cell of the fighter grid, and the picture in a slot of the HUD.
class CanvasUnit_SingleMatchFighter : public GridCell {
public:
    void UpdateContent(const FighterData& data);

    // Sends UIClick_SingleMatchSelectCharacter to the scene and to the observers, with the fighter's index, whether it
    // is to be selected, and this cell.
    void OnClickFighter();

    bool IsSelected() const { return m_fighterData.IsSelect; }

private:
    FighterData m_fighterData;

    Child<SceneObject> m_objFighterInfo;
    Child<SceneObject> m_objEmpty;
    Child<RawImage> m_rawThumbnail;
    Child<SceneObject> m_objSelect;
    Child<SceneObject> m_objDim;
    Child<SceneObject> m_objTired;
    Ref<UIUnit_FighterFatigueGauge> m_unitFatigue;
    std::vector<Child<SceneObject>> m_objMasteryOnGroup;
    std::vector<Child<SceneObject>> m_objMasteryOffGroup;
    Child<Text> m_txtMasteryTotalLevel;
    FIELDS_OF(CanvasUnit_SingleMatchFighter, GridCell, m_objFighterInfo, m_objEmpty, m_rawThumbnail, m_objSelect,
              m_objDim, m_objTired, m_unitFatigue, m_objMasteryOnGroup, m_objMasteryOffGroup, m_txtMasteryTotalLevel)
    METHODS(CanvasUnit_SingleMatchFighter, OnClickFighter)
};
