#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"

#include <memory>

class ColorChanger;
class UIUnit_Currency_canvas;
class UIUnit_RemainTime;

namespace GameData {
class MysteryBoxData;
}

// One of the places for mystery boxes on the controller screen.
class UIUnit_MysteryBox : public UIBase {
public:
    // A tap hands over the number of the box.
    void SetCallback(Then<int32_t> chosen) { onCompleteMysteryBox = std::move(chosen); }

    // Shows a free place for null.
    void SetData(std::shared_ptr<GameData::MysteryBoxData> box);

private:
    void SetButton();
    void OnFinishTime();
    void OnClickOpenPopup();

    void OnClickLocked() { OnClickOpenPopup(); }

    void OnClickOpen() { OnClickOpenPopup(); }

    void OnClickOpenNow() { OnClickOpenPopup(); }

    Then<int32_t> onCompleteMysteryBox;
    std::shared_ptr<GameData::MysteryBoxData> m_mysteryBoxData;

    Child<SceneObject> m_objSlotInfo;
    Child<SceneObject> m_objEmpty;
    Child<Text> m_txtGrade;
    Child<ColorChanger> m_changerGradeColor;
    Child<RawImage> m_rawIcon;
    Child<UIUnit_RemainTime> m_unitRemainTime;
    Child<Button> m_btnLocked;
    Child<Button> m_btnOpen;
    Child<Button> m_btnOpenNow;
    Child<UIUnit_Currency_canvas> m_unitCurrency;
    FIELDS_OF(UIUnit_MysteryBox, UIBase, m_objSlotInfo, m_objEmpty, m_txtGrade, m_changerGradeColor, m_rawIcon,
              m_unitRemainTime, m_btnLocked, m_btnOpen, m_btnOpenNow, m_unitCurrency)
    METHODS(UIUnit_MysteryBox, OnClickLocked, OnClickOpen, OnClickOpenNow)
};
