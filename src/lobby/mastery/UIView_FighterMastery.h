#pragma once
#include "app/ui/TopMenuSubject.h"
#include "data/model/fighters/Cards.h"
#include "engine/ui/Slider.h"
#include "lobby/mastery/MasteryPassiveUnits.h"
#include "lobby/mastery/UIUnit_FighterMastery.h"

#include <string>
#include <vector>

// One line of a mastery's bonuses. The sub-value is what the account's jewel adds.
class UIUnit_FighterMasteryStatDisplay : public UIBase {
public:
    void SetData(std::string name, std::string value, std::string subValue);

private:
    Child<Text> m_txtName;
    Child<Text> m_txtValue;
    Child<SceneObject> m_objSubValueGroup;
    Child<Text> m_txtSubValue;
    FIELDS_OF(UIUnit_FighterMasteryStatDisplay, UIBase, m_txtName, m_txtValue, m_objSubValueGroup, m_txtSubValue)
};

// The seven bonuses of a mastery, summed over the tiers up to one grade.
class UIUnit_FighterMasteryStatDisplayGroup : public UIBase {
public:
    void SetData(const FighterMasteryData& mastery, AccountTierGrade grade);

private:
    Child<UIUnit_FighterMasteryStatDisplay> m_unitHp;
    Child<UIUnit_FighterMasteryStatDisplay> m_unitAttack;
    Child<UIUnit_FighterMasteryStatDisplay> m_unitDefense;
    Child<UIUnit_FighterMasteryStatDisplay> m_unitSkillCombo;
    Child<UIUnit_FighterMasteryStatDisplay> m_unitSkill01;
    Child<UIUnit_FighterMasteryStatDisplay> m_unitSkill02;
    Child<UIUnit_FighterMasteryStatDisplay> m_unitSkill03;
    FIELDS_OF(UIUnit_FighterMasteryStatDisplayGroup, UIBase, m_unitHp, m_unitAttack, m_unitDefense, m_unitSkillCombo,
              m_unitSkill01, m_unitSkill02, m_unitSkill03)
};

// The overview of a fighter's mastery: its tiers, the bonuses up to the selected one, and its passives.
class UIView_FighterMastery : public UIBase, public TopMenuSubject {
public:
    void Initialize() override;

    int32_t TopMenuFighterIndex() const override { return MasteryCharacterIndex; }

    void SetData(const CharacterData::Character& card, AccountTierGrade applyGrade, AccountTierGrade selectGrade);
    void SetSelectTierUI(const FighterMasteryData& mastery, AccountTierGrade grade);

    void SetUpgradeBtnText(std::string text) { m_txtUpgradeBtn->text = std::move(text); }

    void SetSelectPassiveInfo(const FighterMasteryPassiveData* passive) { m_unitEquipPassive->SetSelected(passive); }

    void SetScrollViewPassive(std::vector<std::shared_ptr<FighterMasteryPassiveData>> passives);
    void SetApplyTierProgress(AccountTierGrade grade);
    void SetSelectTierProgress(AccountTierGrade grade);
    void OnClickEnchant();

    int32_t MasteryCharacterIndex = 0;

private:
    Child<UIUnit_FighterMastery> m_unitMastery;
    Child<RawImage> m_rawFighterThumbnail;
    Child<Text> m_txFighterName;
    Child<Slider> m_sliderApplyTier;
    Child<Slider> m_sliderSelectTier;
    std::vector<Child<SceneObject>> m_objTierSpots = Parts<SceneObject>(5);
    Child<UIUnit_FighterMasteryStatDisplayGroup> m_unitStatDisplayGroup;
    Child<UIUnit_FighterMasteryTier> m_unitTier;
    Child<UIUnit_FighterMasteryEquipPassive> m_unitEquipPassive;
    Child<Text> m_txtUpgradeBtn;
    FIELDS_OF(UIView_FighterMastery, UIBase, m_unitMastery, m_rawFighterThumbnail, m_txFighterName, m_sliderApplyTier,
              m_sliderSelectTier, m_objTierSpots, m_unitStatDisplayGroup, m_unitTier, m_unitEquipPassive,
              m_txtUpgradeBtn)
    METHODS(UIView_FighterMastery, OnClickEnchant)
};
