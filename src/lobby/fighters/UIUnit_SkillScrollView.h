#pragma once
#include "app/ui/UIBase.h"
#include "data/model/fighters/Cards.h"
#include "engine/ui/GridCell.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"

#include <memory>
#include <vector>

namespace GameData {
class SkillData;
}

// One skill of a fighter's list. A skill that follows from another is indented below it.
class UIUnit_FighterSkillInfo : public GridCell {
public:
    void UpdateContent(const std::shared_ptr<GameData::SkillData>& data);
    void OnClickActionDescription();

private:
    std::shared_ptr<GameData::SkillData> m_data;

    Vec3 m_scaleValue{0.95f, 1, 1}; // the size and place of a skill that follows from another, below that one
    Vec3 m_moveValue{13, 0, 0};
    Child<Text> m_txtName;
    Child<Text> m_txtSkillType;
    Child<Text> m_txtDamage;
    Child<Text> m_txtCooltime;
    Child<Text> m_txtRagePoint;
    Child<RawImage> m_rawThumbnail;
    Child<Image> m_imgAttackType;
    Child<SceneObject> m_objToolTipButton;
    Child<SceneObject> m_root;
    FIELDS_OF(UIUnit_FighterSkillInfo, GridCell, m_scaleValue, m_moveValue, m_txtName, m_txtSkillType, m_txtDamage,
              m_txtCooltime, m_txtRagePoint, m_rawThumbnail, m_imgAttackType, m_objToolTipButton, m_root)
    METHODS(UIUnit_FighterSkillInfo, OnClickActionDescription)
};

// A fighter's combo, skills and mastery passive, with a tip that explains one of them.
class UIUnit_SkillScrollView : public UIBase {
public:
    void Prepare(const CharacterData::Character& card);
    void ShowToolTip(const GameData::SkillData& data);

    void OnClickCloseToolTip() { m_objActionDescToolTip->SetActive(false); }

private:
    std::vector<std::shared_ptr<GameData::SkillData>> ListSkills(const CharacterData::Character& card);

    Child<ScrollGrid> m_scrollView;
    Child<SceneObject> m_objActionDescToolTip;
    Child<Text> m_txtToolTipSkillName;
    Child<Image> m_imgToolTipSkillAttackType;
    Child<Text> m_txtToolTipSkillCooltime;
    Child<Text> m_txActionDescToolTip;
    FIELDS_OF(UIUnit_SkillScrollView, UIBase, m_scrollView, m_objActionDescToolTip, m_txtToolTipSkillName,
              m_imgToolTipSkillAttackType, m_txtToolTipSkillCooltime, m_txActionDescToolTip)
    METHODS(UIUnit_SkillScrollView, OnClickCloseToolTip)
};
