#pragma once
#include "engine/scene/Component.h"

class Character;

// Hides parts of the HUD while either fighter casts an ultimate skill.
class UIUnit_UltimateHideUI : public Component {
public:
    void OnFrame() override;

    // The part of the skill's length, from 0 to 1, after which the objects come back.
    float ShowSkillTimeRatio = 1;
    std::vector<Ref<SceneObject>> targetObjects;
    FIELDS_OF(UIUnit_UltimateHideUI, Component, ShowSkillTimeRatio, targetObjects)

private:
    bool IsCastingUltimate(const Character* fighter) const;
};
