#pragma once
#include "app/ui/UIBase.h"
#include "core/ids.h"
#include "engine/scene/Child.h"
#include "engine/ui/Text.h"

class Character;

// A developer's readout of a fighter's stats. Nothing makes one yet, and it hides itself whenever it is shown.
class UIUnit_ActorStatDisplay : public UIBase {
public:
    void OnEnabled() override { SetActive(false); }

    // Nothing calls these yet.

    // Acts on the first readout in the loaded scenes, shown or not.
    static void ActiveByFindScene(bool active);

    void SetMainText(const Character& actor);
    void SetStatText(const Character& actor);
    void SetSkillRatioText(const Character& actor);

    // These give a skill's damage in percent, or "0" without such a skill. That of a slot includes its follow-ups.
    static std::string GetComboRatioText(const Character& actor);
    static std::string GetSkillRatioText(const Character& actor, SkillSlotType slotType);

    Child<Text> m_txtMain;
    Child<Text> m_txtStat;
    Child<Text> m_txtSkillStat;
    FIELDS_OF(UIUnit_ActorStatDisplay, UIBase, m_txtMain, m_txtStat, m_txtSkillStat)
};
