#pragma once
#include "app/ui/PopupBase.h"
#include "economy/controllers/Equipment.h"

class UIUnit_ControllerItem;
class UIUnit_ControllerItemInfo;

// Lets the player choose the second controller of a mint. A worn one has to be repaired first.
class UIPopup_ControllerItemMintMaterial : public PopupBase {
public:
    struct Task {
        int64_t targetID = 0;

        // The controller that is chosen to begin with, or 0.
        int64_t selectID = 0;
        Then<int64_t> chosen;
    };

    static void Open(Task task) { OpenPopup(&UIPopup_ControllerItemMintMaterial::SetData, std::move(task)); }

private:
    void SetData(Task task);
    void SetMaterialList(int64_t selectID);
    void OnSelectMaterialSlot(int32_t entry);
    void Choose(const Equipment::Item& item);
    void OfferRepair(const Equipment::Item& item);
    void OnRepaired(int64_t assetId);
    void OnSelectMaterial();

    Task m_task;
    std::vector<Equipment::Item> m_materialList;

    // Is never a worn controller.
    Equipment::Item m_selectItemData;

    Child<ScrollGrid> m_unitScrollView;
    Child<UIUnit_ControllerItemInfo> m_unitItemInfo;
    Child<UIUnit_ControllerItem> m_unitControllerItem;
    Child<Button> m_btnSelect;
    Child<SceneObject> m_objBtnCover;
    FIELDS_OF(UIPopup_ControllerItemMintMaterial, PopupBase, m_unitScrollView, m_unitItemInfo, m_unitControllerItem,
              m_btnSelect, m_objBtnCover)
    METHODS(UIPopup_ControllerItemMintMaterial, (OnSelectMaterialSlot, m_unitScrollView),
            (OnSelectMaterial, m_btnSelect))
};
