#pragma once
#include "battle/skillfx/interface/UIUnit_ShowUIStopGame.h"

// The cut-in of a finish or an ultimate skill: the fighter's picture and the skill's name.
class UIUnit_SpecialSkill : public UIUnit_ShowUIStopGame {
public:
    void ShowUI() override;

private:
    Ref<RawImage> m_rawCharacter;
    Ref<Text> m_txtSkillName;
    FIELDS_OF(UIUnit_SpecialSkill, UIUnit_ShowUIStopGame, m_rawCharacter, m_txtSkillName)
};
