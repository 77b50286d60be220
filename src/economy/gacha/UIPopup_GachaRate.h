#pragma once
#include "app/ui/PopupBase.h"
#include "app/ui/UIManager.h"
#include "economy/gacha/GachaRateData.h"
#include "engine/ui/GridCell.h"

// A cell of the rate popup.
class UIUnit_GachaRate : public GridCell {
public:
    void UpdateContent(const GachaRateData& row);

private:
    Child<SceneObject> m_objSlotInfo;
    Child<SceneObject> m_objPickUp;
    Child<RawImage> m_rawThumbnail;
    Child<Text> m_txtName;
    Child<Text> m_txtRate;
    FIELDS_OF(UIUnit_GachaRate, GridCell, m_objSlotInfo, m_objPickUp, m_rawThumbnail, m_txtName, m_txtRate)
};

// Lists the chances of a summon.
class UIPopup_GachaRate : public PopupBase, public IFocusPopup {
public:
    static void Open(std::vector<GachaRateData> rates);
    void SetData(std::vector<GachaRateData> rates);

private:
    Child<ScrollGrid> m_scrollView;
    FIELDS_OF(UIPopup_GachaRate, PopupBase, m_scrollView)
};
