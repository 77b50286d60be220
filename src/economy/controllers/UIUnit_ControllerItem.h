#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "economy/controllers/Equipment.h"
#include "engine/scene/Child.h"

namespace GameData {
struct SocketData;
}

// Shows the grade of a socket as a row of pips in the colour of its type.
class UIUnit_SocketGrade : public UIBase {
public:
    void SetData(int32_t grade, int32_t type);

private:
    std::vector<Child<ColorChanger>> m_chagerSocketType = Parts<ColorChanger>(5);
    FIELDS_OF(UIUnit_SocketGrade, UIBase, m_chagerSocketType)
};

// One jewel socket on a controller's card.
class UIUnit_ControllerItemSocket : public UIBase {
public:
    // A tap hands over the socket's slot, 1 to 4.
    void SetCallback(Then<int32_t> selected) { onSelectSocket = std::move(selected); }

    // Takes the sealed look off.
    void SetData(const GameData::SocketData& socket);
    void SetSealed(bool isSealed);

private:
    void OnClickSocket() { onSelectSocket(m_slotIndex); }

    Then<int32_t> onSelectSocket;
    int32_t m_slotIndex = 0;

    Child<UIUnit_SocketGrade> m_imgSocketGrade;
    Child<SceneObject> m_objOpenAbleEffect;
    Child<SceneObject> m_objLock;

    // Is shown while the controller's level is too low for the socket.
    Child<SceneObject> m_objOpenAble;
    Child<SceneObject> m_objAddJewel;
    Child<SceneObject> m_objSealed;
    Child<SceneObject> m_objJewel;
    Child<RawImage> m_rawIcon;
    Child<Text> m_txtLevel;
    FIELDS_OF(UIUnit_ControllerItemSocket, UIBase, m_imgSocketGrade, m_objOpenAbleEffect, m_objLock, m_objOpenAble,
              m_objAddJewel, m_objSealed, m_objJewel, m_rawIcon, m_txtLevel)
    METHODS(UIUnit_ControllerItemSocket, OnClickSocket)
};

// A controller's card: its picture, grade and token id, its marks and its four sockets.
class UIUnit_ControllerItem : public UIBase {
public:
    void SetCallback(const Then<int32_t>& socketSelected);

    // Hides the card for null and for a placeholder.
    void SetData(const Equipment::Item& item);

private:
    void ShowSeal(const GameData::ControllerItemData& item);
    void OnClickShowToolTip();
    void OnClickHideToolTip();

    std::vector<Child<UIUnit_ControllerItemSocket>> m_unitSockets = Parts<UIUnit_ControllerItemSocket>(4);
    Child<Text> m_txtGrade;
    Child<ColorChanger> m_changerGradeColor;
    Child<ColorChanger> m_changerIconBgColor;
    Child<SceneObject> m_objNFT;
    Child<Text> m_txtTokenID;
    Child<Button> m_objTooltipBtn;
    Child<Button> m_objTokenIDToolTip;
    Child<RawImage> m_rawIcon;
    Child<RawImage> m_rawIconDim;
    Child<SceneObject> m_objLeveling;
    Child<SceneObject> m_objSealed;
    Child<SceneObject> m_objEquip;
    FIELDS_OF(UIUnit_ControllerItem, UIBase, m_unitSockets, m_txtGrade, m_changerGradeColor, m_changerIconBgColor,
              m_objNFT, m_txtTokenID, m_objTooltipBtn, m_objTokenIDToolTip, m_rawIcon, m_rawIconDim, m_objLeveling,
              m_objSealed, m_objEquip)
    METHODS(UIUnit_ControllerItem, (OnClickShowToolTip, m_objTooltipBtn), (OnClickHideToolTip, m_objTokenIDToolTip))
};

// The small card by which a popup says which controller it is about.
class UIUnit_ControllerItemBrief : public UIBase {
public:
    void SetData(const GameData::ControllerItemData& item);

private:
    Child<Text> m_txtGrade;
    Child<ColorChanger> m_changerGradeColor;
    Child<Text> m_txtTokenID;
    Child<RawImage> m_rawIcon;
    Child<SceneObject> m_objEquipIcon;
    FIELDS_OF(UIUnit_ControllerItemBrief, UIBase, m_txtGrade, m_changerGradeColor, m_txtTokenID, m_rawIcon,
              m_objEquipIcon)
};
