#include "battle/skillfx/linked/SkillEffectInputKeyLinkedSkill.h"

#include "battle/combat/skills/FrameToTime.h"
#include "battle/combat/skills/Skill.h"
#include "battle/combat/skills/SkillPath.h"
#include "battle/skillfx/linked/SkillLink.h"
#include "battle/ui/input/UIActionButton.h"

REGISTER(SkillEffectInputKeyLinkedSkill);

void SkillEffectInputKeyLinkedSkill::Initialize(float animationFrame)
{
    m_fStartFrame = m_inputKeyStartFrame;
    m_fEndFrame = m_inputKeyEndFrame;
    SkillEffectBase::Initialize(animationFrame);
    SetFlag(false);
    InputKeyStartNormalizeTime = std::max(FrameToTime(m_inputKeyStartFrame, animationFrame), 0.0f);
    InputKeyEndNormalizeTime = std::max(FrameToTime(m_inputKeyEndFrame, animationFrame), 0.0f);
    CastingSkillNormalizeTime = std::max(FrameToTime(m_castingSkillFrame, animationFrame), 0.0f);
}

void SkillEffectInputKeyLinkedSkill::JoinSkill(Skill& skill)
{
    skill.InputKeyLinkedSkill = this;
}

bool SkillEffectInputKeyLinkedSkill::IsInWindow(float animationTime) const
{
    return FloatCompare::LessOrEqualTo(InputKeyStartNormalizeTime, animationTime) &&
           FloatCompare::LessOrEqualTo(animationTime, InputKeyEndNormalizeTime);
}

void SkillEffectInputKeyLinkedSkill::UpdateEffect(float animationTime)
{
    if (!IsRunning())
        return;
    UpdateWindow(animationTime);
    CheckCasting(animationTime);
    SkillEffectBase::UpdateEffect(animationTime);
}

void SkillEffectInputKeyLinkedSkill::UpdateWindow(float animationTime)
{
    const auto crosses = [&](float time) {
        return FloatCompare::LessThan(m_timeline.previousTime, time) &&
               FloatCompare::LessOrEqualTo(time, animationTime);
    };
    if (crosses(InputKeyStartNormalizeTime)) {
        // A finger that is still down from casting this skill doesn't count.
        if (UIActionButton* button = SkillLink::PressedButtonOf(*this))
            button->isDirty = true;
        SwapButton(true);
        ShowTimeLeft(1);
    } else if (crosses(InputKeyEndNormalizeTime)) {
        SwapButton(false);
        ShowTimeLeft(0);
    } else if (IsInWindow(animationTime)) {
        ShowTimeLeft(InputKeyEndNormalizeTime > 0 ? std::max(1 - animationTime / InputKeyEndNormalizeTime, 0.0f) : 0);
    }
}

void SkillEffectInputKeyLinkedSkill::CheckCasting(float animationTime)
{
    Skill* skill = GetSkill();
    if (!skill || !IsKeyInput() || !FloatCompare::LessOrEqualTo(CastingSkillNormalizeTime, animationTime))
        return;
    SkillLink::Follow(Owner(), skill, skill->m_derivedSkill01, SkillLink::Loop::NeedsTargetPosition);
    SwapButton(false);
}

void SkillEffectInputKeyLinkedSkill::Reset()
{
    SkillEffectBase::Reset();
    SetFlag(false);
}

void SkillEffectInputKeyLinkedSkill::EndEffect()
{
    SwapButton(false);
    ShowTimeLeft(0);
    SkillEffectBase::EndEffect();
}

// A cast that is taken back inside its window gives the button back too.
void SkillEffectInputKeyLinkedSkill::EndEffectEmpty()
{
    if (ShowsDerivedSkill())
        EndEffect();
    SkillEffectBase::EndEffectEmpty();
}

void SkillEffectInputKeyLinkedSkill::DeSerialize()
{
    SkillEffectBase::DeSerialize();
    SwapButton(ShowsDerivedSkill());
}

void SkillEffectInputKeyLinkedSkill::SetFlag(bool isKeyInput)
{
    m_timeline.boolVariable = isKeyInput;
    SkillLink::Tell(*this, TelegramMessage::UI::UIChange_LinkSkillProgressSuccess, isKeyInput);
}

// All follow-ups of a move stand on the same button. So this effect's window may close while another's is open.
void SkillEffectInputKeyLinkedSkill::SwapButton(bool showsDerivedSkill)
{
    m_timeline.bool2Variable = showsDerivedSkill;
    const Skill* offered = nullptr;
    SkillPath path;
    for (const Skill* skill = GetSkill() ? GetSkill()->RootSkill() : nullptr; path.Enter(skill);
         skill = skill->m_derivedSkill01)
        if (skill->InputKeyLinkedSkill && skill->InputKeyLinkedSkill->ShowsDerivedSkill())
            offered = skill->m_derivedSkill01;
    SkillLink::ShowIcon(*this, offered);
    SkillLink::Tell(*this, TelegramMessage::UI::UIChange_SwapDerivedSkillButton, bool(offered));
}

void SkillEffectInputKeyLinkedSkill::ShowTimeLeft(float fraction) const
{
    if (IsRunning())
        SkillLink::Tell(*this, TelegramMessage::UI::UIChange_LinkSkillProgress, fraction);
}
