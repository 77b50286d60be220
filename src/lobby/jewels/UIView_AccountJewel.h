#pragma once
#include "lobby/jewels/AccountJewelUnits.h"

#include <vector>

// The page of the main jewel: what the three sub jewels give, and the way to raise their cap.
class UIPage_AccountMainJewel : public UIBase {
public:
    std::vector<Child<UIUnit_AccountJewel>> m_unitBonuses = Parts<UIUnit_AccountJewel>(3);
    Child<UIUnit_AccountMainJewelEnchant> m_unitMainEnchant;
    FIELDS_OF(UIPage_AccountMainJewel, UIBase, m_unitBonuses, m_unitMainEnchant)
};

// The page of one sub jewel: its next level, and what that costs.
class UIPage_AccountSubJewel : public UIBase {
public:
    void SetData(const GameData::AccountJewelStatData& jewel, bool isMax, int32_t option);
    void SelectMaterial(int32_t option);
    void SetCallbacks(Then<> enchant, const Then<int32_t>& selectMaterial);

private:
    void SetNextLevel(const GameData::AccountJewelStatData& jewel, bool isMax);

    int32_t m_jewelLevel = 0;

    Child<SceneObject> m_objMaxLevelPanel;
    Child<SceneObject> m_objEnchantPanel;
    std::vector<Child<UIUnit_AccountJewelMaterial>> m_unitMaterials = Parts<UIUnit_AccountJewelMaterial>(3);
    Child<UIUnit_AccountJewelEnchant> m_unitEnchant;
    Child<UIUnit_AccountJewel> m_unitJewel;
    Child<Text> m_txtCurrentLevel;
    Child<Text> m_txtCurrentDesc;
    Child<Text> m_txtNextLevel;
    Child<Text> m_txtNextDesc;
    Child<Text> m_txtSuccessRate;
    FIELDS_OF(UIPage_AccountSubJewel, UIBase, m_objMaxLevelPanel, m_objEnchantPanel, m_unitMaterials, m_unitEnchant,
              m_unitJewel, m_txtCurrentLevel, m_txtCurrentDesc, m_txtNextLevel, m_txtNextDesc, m_txtSuccessRate)
};

// The account's four jewels, beside the page of the selected one.
class UIView_AccountJewel : public UIBase {
public:
    struct Callbacks {
        Then<> mainEnchant;
        Then<AccountJewelStatType> selectJewel;
        Then<> subEnchant;
        Then<int32_t> selectMaterial;
    };

    // The view stays empty until SetData.
    void Initialize() override;
    void SetCallbacks(const Callbacks& callbacks);
    void SetData(const AccountJewelManager::SubJewelList& subJewels, int32_t mainLevel);
    void UpdateSelectJewel(AccountJewelStatType type);
    void SetMainJewelInfo(bool isMax, int32_t unlockMasteryLevel, int32_t countAtMainLevel);
    void SetSubJewelInfo(const GameData::AccountJewelStatData& jewel, bool isMax, int32_t option);

    void SelectMaterialSlot(int32_t option) { m_pageSubJewel->SelectMaterial(option); }

private:
    Child<SceneObject> m_objJewels;
    Child<UIPage_AccountMainJewel> m_pageMainJewel;
    Child<UIPage_AccountSubJewel> m_pageSubJewel;
    Child<UIUnit_AccountJewel> m_unitMainJewel;
    std::vector<Child<UIUnit_AccountJewel>> m_unitSubJewels = Parts<UIUnit_AccountJewel>(3);
    FIELDS_OF(UIView_AccountJewel, UIBase, m_objJewels, m_pageMainJewel, m_pageSubJewel, m_unitMainJewel,
              m_unitSubJewels)
};
