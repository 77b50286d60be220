#pragma once
#include "battle/skillfx/SkillEffectBase.h"

// The base of the effects that show a pooled unit on the root canvas. Without a template nothing is shown.
class SkillEffectUnitBase : public SkillEffectBase {
public:
    SkillBehaviour type() const override { return SkillBehaviour::UI; }

    void Release() override;
    void EndEffectEmpty() override;

    Ref<SceneObject> m_template;

    // Names the loaded asset that serves when there is no `m_template`.
    std::string m_resourcePath;

    FIELDS_OF(SkillEffectUnitBase, SkillEffectBase, m_template, m_resourcePath)

protected:
    // Null when there is no template.
    SceneObject* UnitTemplate();

    // Gives back a unit that is still shown, and shows a new one.
    void ShowUnit();

    // Tells the unit of its end, and gives it back.
    void EndUnit();

    void ReturnUnit();

    Ref<SceneObject> m_ui;
};

// Shows a banner while the fight goes on.
class SkillEffectShowUI : public SkillEffectUnitBase {
public:
    SkillEffectShowUI() { m_resourcePath = "Prefabs/UI_Data/Canvas_Unit/ingame/UIUnit_FinishSkill_Canvas"; }

    void StartEffect() override { ShowUnit(); }

    void EndEffect() override;

    void OnDisabled() override { ReturnUnit(); }

    FIELDS_OF(SkillEffectShowUI, SkillEffectUnitBase)
};

// Hides the whole interface.
class SkillEffectHideAllUI : public SkillEffectBase {
public:
    using SkillEffectBase::UpdateEffect;

    void StartEffect() override { SetHidden(true); }

    // A question or a menu may have shown the interface meanwhile.
    void UpdateEffect() override { SetHidden(true); }

    // Doesn't mark the effect as ended, so it runs again in later steps.
    void EndEffect() override { SetHidden(false); }

    void EndEffectEmpty() override;

    // The battle may be left in the middle of the skill.
    void OnDestroyed() override { ShowAgain(); }

    FIELDS_OF(SkillEffectHideAllUI, SkillEffectBase)

private:
    void SetHidden(bool isHidden);
    void ShowAgain();

    bool m_hidesInterface = false;
};
