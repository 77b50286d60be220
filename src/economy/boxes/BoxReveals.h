#pragma once
// The popups that show what came out of a box.
#include "app/ui/PopupBase.h"
#include "economy/controllers/Equipment.h"

class UIPage_ControllerItemStat;
class UIUnit_ControllerItem;
class UIUnit_ControllerJewelSlot;

// Shows the picture of a box for a second, and then its contents.
class BoxReveal : public PopupBase {
public:
    void Initialize() override;

protected:
    void Reveal(RawImage* box, std::string_view picture);

private:
    Routine SetResult(Ref<RawImage> box);

    void OnClickOk() { Close(); }

    Child<SceneObject> m_objResult;
    FIELDS_OF(BoxReveal, PopupBase, m_objResult)
    METHODS(BoxReveal, OnClickOk)
};

// Reveals the controller of a controller box.
class UIPopup_ControllerBoxOpen : public BoxReveal {
public:
    static void Open(Equipment::Item item, std::string boxPicture);

private:
    void SetData(Equipment::Item item, std::string boxPicture);

    Child<UIUnit_ControllerItem> m_unitItem;
    Child<UIPage_ControllerItemStat> m_pageStat;
    Child<RawImage> m_rawControllerBox;
    FIELDS_OF(UIPopup_ControllerBoxOpen, BoxReveal, m_unitItem, m_pageStat, m_rawControllerBox)
};

// Reveals the jewels of a mystery box: the first one large, and all of them in a row.
class UIPopup_MysteryBoxResult : public BoxReveal {
public:
    // Opens nothing for an empty list.
    static void Open(std::vector<Equipment::Jewel> jewels, std::string boxPicture);

private:
    void SetData(std::vector<Equipment::Jewel> jewels, std::string boxPicture);

    Child<UIUnit_ControllerJewelSlot> m_unitJewel;
    std::vector<Child<UIUnit_ControllerJewelSlot>> m_unitTempJewel = Parts<UIUnit_ControllerJewelSlot>(5);
    Child<RawImage> m_rawMysteryBox;
    FIELDS_OF(UIPopup_MysteryBoxResult, BoxReveal, m_unitJewel, m_unitTempJewel, m_rawMysteryBox)
};
