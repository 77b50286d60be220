#pragma once
#include "battle/skillfx/SkillEffectBase.h"

// Opens a window for the derived-skill button. If the player presses it, the derived skill follows at a set frame.
class SkillEffectInputKeyLinkedSkill : public SkillEffectBase {
public:
    void Initialize(float animationFrame) override;
    void JoinSkill(Skill& skill) override;
    using SkillEffectBase::UpdateEffect;
    void UpdateEffect(float animationTime) override;
    void Reset() override;
    void EndEffect() override;
    void EndEffectEmpty() override;
    void DeSerialize() override;

    // The button was pressed inside the window.
    bool IsKeyInput() const { return m_timeline.boolVariable; }

    bool IsInWindow(float animationTime) const;

    // Sets IsKeyInput and tells the HUD.
    void SetFlag(bool isKeyInput);

    // Initialize computes these from the frames.
    float InputKeyStartNormalizeTime = 0;
    float InputKeyEndNormalizeTime = 0;
    float CastingSkillNormalizeTime = 0;

    // The template sets these. The effect ends with its window, so a later casting frame is never reached.
    float m_inputKeyStartFrame = 0;
    float m_inputKeyEndFrame = 0;
    float m_castingSkillFrame = 0;

    FIELDS_OF(SkillEffectInputKeyLinkedSkill, SkillEffectBase, m_inputKeyStartFrame, m_inputKeyEndFrame,
              m_castingSkillFrame)

private:
    void UpdateWindow(float animationTime);
    void CheckCasting(float animationTime);

    bool ShowsDerivedSkill() const { return m_timeline.bool2Variable; }

    void SwapButton(bool showsDerivedSkill);
    void ShowTimeLeft(float fraction) const;
};
