#pragma once
// The cells in which lists show controllers, their boxes and jewels. Each stays blank for null and for a placeholder.
// A tap arrives as the grid's `chosen`.
#include "economy/controllers/Equipment.h"
#include "engine/scene/Child.h"
#include "engine/ui/GridCell.h"

class UIUnit_ControllerItem;
class UIUnit_ControllerItemInfo;
class UIUnit_RemainTime;

// A controller with its figures, and the time until it can mint again.
class UIUnit_ControllerItemSlot : public GridCell {
public:
    void UpdateContent(const Equipment::Item& item);

private:
    Child<SceneObject> m_objSlotInfo;
    Child<UIUnit_ControllerItem> m_unitControllerItem;
    Child<UIUnit_ControllerItemInfo> m_unitControllerItemInfo;
    Child<UIUnit_RemainTime> m_unitRemainTime;
    FIELDS_OF(UIUnit_ControllerItemSlot, GridCell, m_objSlotInfo, m_unitControllerItem, m_unitControllerItemInfo,
              m_unitRemainTime)
};

// An unopened controller box.
class UIUnit_ControllerBoxSlot : public GridCell {
public:
    void UpdateContent(const Equipment::Box& box);

private:
    Child<SceneObject> m_objSlotInfo;
    Child<SceneObject> m_objNewMark;
    Child<SceneObject> m_objSealed;
    Child<SceneObject> m_objNFT;
    Child<Text> m_txtGrade;
    Child<ColorChanger> m_changerGradeColor;
    Child<ColorChanger> m_changerIconBgColor;
    Child<Text> m_txtTokenID;
    Child<RawImage> m_rawIcon;
    FIELDS_OF(UIUnit_ControllerBoxSlot, GridCell, m_objSlotInfo, m_objNewMark, m_objSealed, m_objNFT, m_txtGrade,
              m_changerGradeColor, m_changerIconBgColor, m_txtTokenID, m_rawIcon)
};

// A jewel with its level and what it adds.
class UIUnit_ControllerJewelSlot : public GridCell {
public:
    void UpdateContent(const Equipment::Jewel& jewel);

private:
    Child<SceneObject> m_objSlotInfo;
    Child<SceneObject> m_objNew;
    Child<SceneObject> m_objSelect;
    Child<SceneObject> m_objDim;
    Child<SceneObject> m_objSealed;
    Child<SceneObject> m_objNFT;
    Child<RawImage> m_rawIcon;
    Child<Text> m_txtLevel;

    // The stat that the jewel adds to, and by how much.
    Child<Text> m_txtStatName;
    Child<Text> m_txtAddStat;
    Child<Text> m_txtAddRateStat;
    FIELDS_OF(UIUnit_ControllerJewelSlot, GridCell, m_objSlotInfo, m_objNew, m_objSelect, m_objDim, m_objSealed,
              m_objNFT, m_rawIcon, m_txtLevel, m_txtStatName, m_txtAddStat, m_txtAddRateStat)
};
