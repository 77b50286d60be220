#pragma once
#include "app/ui/PopupBase.h"
#include "data/model/equipment/SocketData.h"
#include "economy/controllers/Equipment.h"

#include <optional>

class UIUnit_JewelInfo;
class UIUnit_Sealing;

// Shows one jewel. One in a socket can be taken out, and a loose one sealed or unsealed.
class UIPopup_ControllerJewelInfo : public PopupBase {
public:
    // Opens nothing for a null jewel. `socket` is the one that the jewel sits in.
    static void Open(Then<> changed, Equipment::Jewel jewel, std::optional<GameData::SocketData> socket = {});

private:
    void SetData(Then<> changed, Equipment::Jewel jewel, std::optional<GameData::SocketData> socket);
    void Show();
    void OnUnEquipJewel();
    void OnSealingJewel();

    Then<> onConfirm;
    Equipment::Jewel m_jewelData;
    std::optional<GameData::SocketData> m_socket;

    Child<Text> m_txtTitle;
    Child<UIUnit_JewelInfo> m_unitJewelInfo;
    Child<SceneObject> m_objEquipGroup;
    Child<SceneObject> m_objUnEquipGroup;
    Child<UIUnit_Sealing> m_objSealingGroup;
    Child<Button> m_btnUnEquip;
    FIELDS_OF(UIPopup_ControllerJewelInfo, PopupBase, m_txtTitle, m_unitJewelInfo, m_objEquipGroup, m_objUnEquipGroup,
              m_objSealingGroup, m_btnUnEquip)
    METHODS(UIPopup_ControllerJewelInfo, (OnUnEquipJewel, m_btnUnEquip))
};
