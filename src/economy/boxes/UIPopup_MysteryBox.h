#pragma once
#include "app/ui/PopupBase.h"
#include "economy/controllers/Equipment.h"

struct WaitingPrice;

namespace GameData {
class MysteryBoxData;
}

// Takes a mystery box a step further: starts to unlock it, ends the wait for a price, or opens it.
class UIPopup_MysteryBox : public PopupBase {
public:
    // The frame's height without and with a price.
    static constexpr float POPUPSHORTSIZE = 650;
    static constexpr float POPUPLONGSIZE = 830;

    // `changed` runs after every successful request. `isOtherBoxOpening` may be true only for a locked box.
    static void Open(Then<> changed, std::shared_ptr<GameData::MysteryBoxData> box, bool isOtherBoxOpening);

    // Whether one of the player's boxes is unlocking. Unlocking another one has a price meanwhile.
    static bool IsAnyBoxOpening();

    void OnFrame() override;

private:
    void SetData(Then<> changed, std::shared_ptr<GameData::MysteryBoxData> box, bool isOtherBoxOpening);
    void SetButton(bool isPaid);
    void SetBoxInfo(bool isPaid);
    void SetRemainTime();
    void OnReady();
    WaitingPrice Price() const;

    void SendMysteryBoxOpen();
    void Unlock();
    void Finish();
    void OnAnswered(std::vector<Equipment::Jewel> won);

    void OnClickOk() { SendMysteryBoxOpen(); }

    void OnClickPay() { SendMysteryBoxOpen(); }

    Then<> onConfirm;
    std::shared_ptr<GameData::MysteryBoxData> m_mysteryBoxData;
    bool m_isOpenNowOtherBox = false;

    Child<Text> m_txtTitle;
    Ref<RectTransform> m_rectPopup;
    Child<Text> m_txtGrade;
    Child<ColorChanger> m_changerGradeColor;
    Child<RawImage> m_rawIcon;
    Child<SceneObject> m_objRemainTime;
    Child<Text> m_txtRemainTime;
    Child<Text> m_txtRemainTimeDesc;
    Child<SceneObject> m_objDesc;
    Child<Text> m_txtDesc1;
    Child<Text> m_txtDesc2;
    Child<SceneObject> m_objBtnGroup;
    Child<SceneObject> m_objCashBtnGroup;
    Child<Text> m_txtButton;
    Child<Text> m_txtCashButton;
    Child<SceneObject> m_objCashBtnCover;
    Child<UIUnit_Currency_canvas> m_unitCurrency;
    FIELDS_OF(UIPopup_MysteryBox, PopupBase, m_txtTitle, m_rectPopup, m_txtGrade, m_changerGradeColor, m_rawIcon,
              m_objRemainTime, m_txtRemainTime, m_txtRemainTimeDesc, m_objDesc, m_txtDesc1, m_txtDesc2, m_objBtnGroup,
              m_objCashBtnGroup, m_txtButton, m_txtCashButton, m_objCashBtnCover, m_unitCurrency)
    METHODS(UIPopup_MysteryBox, OnClickOk, OnClickPay)
};
