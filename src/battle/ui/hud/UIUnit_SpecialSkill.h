#pragma once
#include "battle/skillfx/interface/UIUnit_ShowUIStopGame.h"

class SpineManager;

// The cut-in of a finish or an ultimate skill: the fighter's picture and the skill's name.
class UIUnit_SpecialSkill : public UIUnit_ShowUIStopGame {
public:
    void ShowUI() override;
    void SetSkillName();

    // Shows the fighter as a skeleton if the cut-in has a view for one, and otherwise as its thumbnail.
    void SetCharacter();

    // Nothing calls this yet.
    void Hide();

private:
    static void OnLoadComplete(RawImage* image, bool success);

    Ref<RawImage> m_rawCharacter;
    Ref<RawImage> m_rawCharacterShadow;
    Ref<SpineManager> m_spineManager;
    Ref<Text> m_txtSkillName;
    std::vector<Ref<Text>> m_txtSkillNames;
    FIELDS_OF(UIUnit_SpecialSkill, UIUnit_ShowUIStopGame, m_rawCharacter, m_rawCharacterShadow, m_spineManager,
              m_txtSkillName, m_txtSkillNames)
};
