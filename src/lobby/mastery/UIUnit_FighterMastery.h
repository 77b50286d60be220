#pragma once
#include "app/ui/UIBase.h"
#include "core/ids.h"
#include "core/ids/account.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

#include <vector>

class FighterMasteryData;

// The badge of one tier of a mastery, with the sum of its levels. A tap sends UIClick_FighterMasteryTier to the scene.
class UIUnit_FighterMasteryTier : public UIBase {
public:
    void SetData(AccountTierGrade grade, int32_t level);

    void SetSelect(AccountTierGrade grade) { m_objSelect->SetActive(grade == m_grade); }

    // Dims the badge if its tier lies above `grade`.
    void SetDisable(AccountTierGrade grade) { m_objDisable->SetActive(grade < m_grade); }

    void OnClickTier();

private:
    AccountTierGrade m_grade = AccountTierGrade::None;

    Child<Image> m_imgTierIcon;
    Child<Text> m_txLevel;
    Child<SceneObject> m_objSelect;
    Child<SceneObject> m_objDisable;
    FIELDS_OF(UIUnit_FighterMasteryTier, UIBase, m_imgTierIcon, m_txLevel, m_objSelect, m_objDisable)
    METHODS(UIUnit_FighterMasteryTier, OnClickTier)
};

// The five tiers of a mastery, its total level and the points that the player has for it.
class UIUnit_FighterMasteryTierGroup : public UIBase {
public:
    void SetData(const FighterMasteryData& mastery);

    // None selects no tier.
    void SetSelect(AccountTierGrade grade);

    // Nothing calls this yet.
    void SetDisable(AccountTierGrade grade);

private:
    std::vector<Child<UIUnit_FighterMasteryTier>> m_unitTiers = Parts<UIUnit_FighterMasteryTier>(5);
    Child<Text> m_txTotalLevel;
    Child<Text> m_txOwnPoint;
    FIELDS_OF(UIUnit_FighterMasteryTierGroup, UIBase, m_unitTiers, m_txTotalLevel, m_txOwnPoint)
};

// The summary of a fighter's mastery, or a lock while that is closed.
class UIUnit_FighterMastery : public UIBase {
public:
    void Initialize() override;
    void SetData(const FighterMasteryData& mastery, AccountTierGrade grade);

    void SetSelect(AccountTierGrade grade) { m_unitTierGroup->SetSelect(grade); }

    // Leads to the mastery's screen, or tells how the mastery is opened.
    void OnClickDetail();

private:
    int32_t m_characterIndex = 0;

    Child<UIUnit_FighterMasteryTierGroup> m_unitTierGroup;
    Child<SceneObject> m_objLock;
    Child<SceneObject> m_objOpenGroup;
    FIELDS_OF(UIUnit_FighterMastery, UIBase, m_unitTierGroup, m_objLock, m_objOpenGroup)
    METHODS(UIUnit_FighterMastery, OnClickDetail)
};
