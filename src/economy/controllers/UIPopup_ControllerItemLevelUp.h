/*
 * Declares a popup that has two sets of controls for one controller, one for starting a level-up
 * and one for ending it early. Each set has its own information block, currency display, button
 * and button cover. Open is the single public way in; the methods that fill the popup and send its
 * requests are private, and METHODS pairs the two Send methods with their buttons.
 */
#pragma once
#include "app/ui/PopupBase.h"
#include "economy/controllers/Equipment.h"
#include "net/web/WebCall.h"

class UIUnit_ControllerItemBrief;
struct WaitingPrice;

// Starts a controller's level-up or, while one is running, finishes it at once for a price.
class UIPopup_ControllerItemLevelUp : public PopupBase {
public:
    static void Open(Then<> changed, Equipment::Item item);

private:
    static constexpr float POPUPSHORTSIZE = 870;
    static constexpr float POPUPLONGSIZE = 910;

    void SetData(Then<> changed, Equipment::Item item);
    void ShowStart();
    void ShowFinish();
    // WaitingPrice is only forward-declared here, which is enough for a return type in a
    // declaration; code that calls this needs the full definition.
    WaitingPrice PriceToFinish() const;
    void SendControllerLevelUp();
    void SendControllerLevelUpEndNow();
    void OnFinished();
    void OnAnswered();

    Then<> onConfirm;
    Equipment::Item m_itemData;

    // Finishes the level-up for a price.
    WebCall m_finish;

    Child<Text> m_txtTitle;
    Child<RectTransform> m_rectPopup;
    Child<UIUnit_ControllerItemBrief> m_unitItem;
    Child<Text> m_txtLevel;
    Child<Text> m_txtLevelUp;
    Child<SceneObject> m_objLevelUpInfo;
    Child<Text> m_txtLevelUpTime;
    Child<UIUnit_Currency_canvas> m_unitCurrency;
    Child<Button> m_btnLevelUp;
    Child<SceneObject> m_objLevelUpBtnCover;
    Child<SceneObject> m_objLevelUpNowInfo;
    Child<Text> m_txtLevelUpRemainTime;
    Child<UIUnit_Currency_canvas> m_unitLevelUpNowCurrency;
    Child<Button> m_btnLevelUpNow;
    Child<SceneObject> m_objLevelUpNowBtnCover;
    // Lists the Child fields, all fifteen of them, while onConfirm, m_itemData and m_finish stay
    // out. A Child that is added above belongs in this list too.
    FIELDS_OF(UIPopup_ControllerItemLevelUp, PopupBase, m_txtTitle, m_rectPopup, m_unitItem, m_txtLevel, m_txtLevelUp,
              m_objLevelUpInfo, m_txtLevelUpTime, m_unitCurrency, m_btnLevelUp, m_objLevelUpBtnCover,
              m_objLevelUpNowInfo, m_txtLevelUpRemainTime, m_unitLevelUpNowCurrency, m_btnLevelUpNow,
              m_objLevelUpNowBtnCover)
    METHODS(UIPopup_ControllerItemLevelUp, (SendControllerLevelUp, m_btnLevelUp),
            (SendControllerLevelUpEndNow, m_btnLevelUpNow))
};
