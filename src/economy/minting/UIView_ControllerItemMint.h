#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "economy/controllers/Equipment.h"
#include "engine/scene/Child.h"

class SimpleCutscene;
class UIUnit_ControllerBoxSlot;

// The place of one of the two controllers in a mint.
class UIUnit_ControllerItemMintSlot : public UIBase {
public:
    // Shows the add mark for null.
    void SetData(const Equipment::Item& item);

private:
    Child<RawImage> m_rawController;
    Child<SceneObject> m_objEquipIcon;
    Child<ColorChanger> m_changerIconBgColor;
    Child<SceneObject> m_objAddBtn;
    FIELDS_OF(UIUnit_ControllerItemMintSlot, UIBase, m_rawController, m_objEquipIcon, m_changerIconBgColor, m_objAddBtn)
};

// Mints a box from a controller and a second one that the player chooses. Each opening serves one mint.
class UIView_ControllerItemMint : public UIBase {
public:
    static void Open(Then<> minted, Equipment::Item target);

    void Close();
    bool EscapeEvent() override;
    void OnTop(const std::any& context) override;

private:
    void SetData(Then<> minted, Equipment::Item target);
    void OnOpenMaterialPopup();
    void OnConfirmSelectMaterial(int64_t assetId);
    void SetMintCurrency(int32_t currency1, int32_t currency2, float amount1, float amount2);
    void OnConfirmMint();
    void SetResultData(const std::vector<Equipment::Box>& boxes);
    void SetResultInfo(bool isResult);
    void PlayCutscene(bool isTwin);

    void OnClickClose() { Close(); }

    Then<> onConfirm;
    Equipment::Item m_targetItemData;
    Equipment::Item m_materialItemData;
    bool m_isResult = false;

    // Brings the new boxes into view. Without one, the view shows them itself.
    Ref<SimpleCutscene> m_cutscene;
    Child<Tween> m_twnBoxOpen;
    Child<UIUnit_ControllerItemMintSlot> m_unitTargetItem;
    Child<UIUnit_ControllerItemMintSlot> m_unitMaterialtItem;
    Child<UIUnit_ControllerBoxSlot> m_unitResultBox1;
    Child<UIUnit_ControllerBoxSlot> m_unitResultBox2;
    Child<SceneObject> m_objMintInfo;
    Child<SceneObject> m_objResultInfo;
    Child<SceneObject> m_objBtnCover;
    Child<UIUnit_Currency_canvas> m_unitCurrency1;
    Child<UIUnit_Currency_canvas> m_unitCurrency2;
    Child<Button> m_btnMaterial;
    Child<Button> m_btnMint;
    FIELDS_OF(UIView_ControllerItemMint, UIBase, m_cutscene, m_twnBoxOpen, m_unitTargetItem, m_unitMaterialtItem,
              m_unitResultBox1, m_unitResultBox2, m_objMintInfo, m_objResultInfo, m_objBtnCover, m_unitCurrency1,
              m_unitCurrency2, m_btnMaterial, m_btnMint)
    METHODS(UIView_ControllerItemMint, (OnOpenMaterialPopup, m_btnMaterial), (OnConfirmMint, m_btnMint), OnClickClose)
};
