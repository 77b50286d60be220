#pragma once
#include "app/ui/PopupBase.h"
#include "data/model/equipment/SocketData.h"
#include "economy/controllers/Equipment.h"

class UIUnit_JewelInfo;

// A socket that the player has tapped.
struct SocketTask {
    // Opens the popup that suits the socket's state, or says at which level the socket opens.
    void Begin() const;

    int64_t controllerAssetId = 0;
    GameData::SocketData socket;
    Then<> changed;
};

// Opens a socket for its price.
class UIPopup_ControllerItemSocketUnlock : public PopupBase {
public:
    static void Open(SocketTask task) { OpenPopup(&UIPopup_ControllerItemSocketUnlock::SetData, std::move(task)); }

private:
    void SetData(SocketTask task);
    void OnUnlockSocket();

    SocketTask m_task;

    Child<ColorChanger> m_chagerBg;
    Child<SceneObject> m_objBtnCover;
    Child<UIUnit_Currency_canvas> m_unitCurrency;
    Child<Button> m_btnUnlock;
    FIELDS_OF(UIPopup_ControllerItemSocketUnlock, PopupBase, m_chagerBg, m_objBtnCover, m_unitCurrency, m_btnUnlock)
    METHODS(UIPopup_ControllerItemSocketUnlock, (OnUnlockSocket, m_btnUnlock))
};

// Puts one of the player's jewels into an open socket.
class UIPopup_ControllerItemJewelEquip : public PopupBase {
public:
    static void Open(SocketTask task) { OpenPopup(&UIPopup_ControllerItemJewelEquip::SetData, std::move(task)); }

private:
    void SetData(SocketTask task);
    void Show();
    void OnSelectMaterial(int32_t entry);
    void OnEquipJewel();

    SocketTask m_task;
    std::vector<Equipment::Jewel> m_materialList;
    Equipment::Jewel m_selectJewel;

    Child<Text> m_txtTitle;
    Child<ScrollGrid> m_unitScrollView;
    Child<UIUnit_JewelInfo> m_unitJewelInfo;
    Child<SceneObject> m_objEmpty;
    Child<SceneObject> m_objBtnCover;
    Child<Button> m_btnEquip;
    FIELDS_OF(UIPopup_ControllerItemJewelEquip, PopupBase, m_txtTitle, m_unitScrollView, m_unitJewelInfo, m_objEmpty,
              m_objBtnCover, m_btnEquip)
    METHODS(UIPopup_ControllerItemJewelEquip, (OnSelectMaterial, m_unitScrollView), (OnEquipJewel, m_btnEquip))
};
