#pragma once
#include "app/ui/PopupBase.h"
#include "economy/controllers/Equipment.h"

class UIUnit_ControllerItemBrief;

// Restores as many points of a controller's durability as the player chooses.
class UIPopup_ControllerItemRepair : public PopupBase {
public:
    static void Open(Then<> repaired, Equipment::Item item);

private:
    void SetData(Then<> repaired, Equipment::Item item);
    void UpdateSilderValue(float points);
    void OnClickPlus();
    void OnClickMinus();
    void OnClickOk();
    int32_t Price() const;

    Then<> onConfirm;
    Equipment::Item m_itemData;
    int32_t m_maxDurability = 0;

    // The points that the player has chosen.
    int32_t m_repiarValue = 0;

    Child<UIUnit_ControllerItemBrief> m_unitItem;
    Child<Text> m_txtRepair;
    Child<Text> m_txtTotalDurability;
    Child<RectTransform> m_imgSliderBg;
    Child<RectTransform> m_imgDurability;

    // Spans the missing durability, and counts whole points.
    Child<Slider> m_sliderRepair;
    Child<SceneObject> m_objBtnCover;
    Child<UIUnit_Currency_canvas> m_unitCurrency;
    FIELDS_OF(UIPopup_ControllerItemRepair, PopupBase, m_unitItem, m_txtRepair, m_txtTotalDurability, m_imgSliderBg,
              m_imgDurability, m_sliderRepair, m_objBtnCover, m_unitCurrency)
    METHODS(UIPopup_ControllerItemRepair, (UpdateSilderValue, m_sliderRepair), OnClickPlus, OnClickMinus, OnClickOk)
};
