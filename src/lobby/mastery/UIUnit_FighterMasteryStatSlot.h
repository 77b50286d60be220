#pragma once
#include "app/ui/UIBase.h"
#include "core/ids.h"
#include "core/ids/fighters.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

#include <string>
#include <vector>

class FighterMasteryStatData;

// One stat of a mastery board, with its level. A tap sends UIClick_FighterMasteryStatSlot to the scene.
class UIUnit_FighterMasteryStatSlot : public UIBase {
public:
    void SetData(const FighterMasteryStatData& stat);

    void SetSelect(FighterMasteryStatSlotType type) { m_objSelect->SetActive(type == m_type); }

    // Marks a stat that has to be raised before the selected one can be.
    void SetNeedEnchantNoti(bool isNeeded) { m_objNeedEnchantNoti->SetActive(isNeeded); }

    // Is empty for the stats that show a skill's icon.
    static std::string GetStatSpriteName(FighterMasteryStatSlotType type);

    void OnClickSlot();

private:
    FighterMasteryStatSlotType m_type = FighterMasteryStatSlotType::None;

    Child<Image> m_imgStatIcon;
    Child<RawImage> m_rawSkillIcon;
    Child<Text> m_txLevel;
    Child<SceneObject> m_objSelect;
    Child<SceneObject> m_objNeedEnchantNoti;

    // One for each stat that caps this one. It shows while that stat is ahead.
    std::vector<Ref<SceneObject>> m_objLinkSlotEnchantEffect;
    FIELDS_OF(UIUnit_FighterMasteryStatSlot, UIBase, m_imgStatIcon, m_rawSkillIcon, m_txLevel, m_objSelect,
              m_objNeedEnchantNoti, m_objLinkSlotEnchantEffect)
    METHODS(UIUnit_FighterMasteryStatSlot, OnClickSlot)
};
