#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "app/widgets/ImageChanger.h"
#include "core/ids/goods.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "lobby/jewels/AccountJewelModel.h"

#include <optional>
#include <string>

// The small parts of the jewel screen.

// Writes a jewel's level as every label of the screen shows it.
std::string AccountJewelLevelText(int32_t level);

// One jewel with its level.
class UIUnit_AccountJewel : public UIBase {
public:
    void SetData(AccountJewelStatType type, int32_t level, std::string description = {});

    void SetSelect(AccountJewelStatType selected) { m_objSelect->SetActive(selected == m_type); }

    void OnClickAccountJewel() { chosen(m_type); }

    Then<AccountJewelStatType> chosen;

private:
    AccountJewelStatType m_type = AccountJewelStatType::Main;

    // The changer has one sprite for each type.
    Ref<ImageChanger> m_iconChanger;
    Child<Image> m_imgIcon;
    Child<SceneObject> m_objSelect;
    Child<Text> m_txtLevel;
    Child<Text> m_txtDesc;
    FIELDS_OF(UIUnit_AccountJewel, UIBase, m_iconChanger, m_imgIcon, m_objSelect, m_txtLevel, m_txtDesc)
    METHODS(UIUnit_AccountJewel, OnClickAccountJewel)
};

// The picture and the amount of a material, covered when the player is short of it. A tap reports it.
class UIUnit_AccountJewelMaterial : public UIBase {
public:
    // Without a material the unit shows no price, and is covered.
    void SetData(const std::optional<AccountJewelMaterial>& material);

    void SetSelect(bool isSelected) { m_objSelect->SetActive(isSelected); }

    void OnClickSelect() { tapped(); }

    Then<> tapped;

private:
    Child<SceneObject> m_objSelect;
    Child<SceneObject> m_objCover;
    Child<Image> m_imgIcon;
    Child<RawImage> m_rawIcon;
    Child<Text> m_txtCost;
    FIELDS_OF(UIUnit_AccountJewelMaterial, UIBase, m_objSelect, m_objCover, m_imgIcon, m_rawIcon, m_txtCost)
    METHODS(UIUnit_AccountJewelMaterial, OnClickSelect)
};

// The button that raises a sub jewel shows the chosen material just as an option does.
using UIUnit_AccountJewelEnchant = UIUnit_AccountJewelMaterial;

// What the main jewel's next level needs, and the button that raises it.
class UIUnit_AccountMainJewelEnchant : public UIBase {
public:
    void SetData(bool isMax, int32_t unlockMasteryLevel, int32_t countAtMainLevel);

    // Does nothing at the highest level, or while a condition is not met.
    void OnClickEnchant();

    Then<> tapped;

private:
    bool m_canEnchant = false;

    Child<SceneObject> m_objCover;
    Child<SceneObject> m_objMaxLevel;
    Child<Text> m_txtMasteryLevel;
    Child<Text> m_txtMainLevel;
    Child<Text> m_txtSubJewelCount;
    FIELDS_OF(UIUnit_AccountMainJewelEnchant, UIBase, m_objCover, m_objMaxLevel, m_txtMasteryLevel, m_txtMainLevel,
              m_txtSubJewelCount)
    METHODS(UIUnit_AccountMainJewelEnchant, OnClickEnchant)
};
