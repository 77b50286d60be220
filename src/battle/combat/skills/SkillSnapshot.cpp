// How a skill and its effects are saved and restored.
#include "battle/combat/skills/ISkillFrameUpdater.h"
#include "battle/combat/skills/Skill.h"
#include "battle/skillfx/SkillEffectBase.h"
#include "core/time/SyncClock.h"

// Frame 0 is the cancel frame of a skill that has never ended, and no ring keeps that frame.
bool Skill::HasLiveEffects() const
{
    const int32_t frame = SyncClock::current->m_currentFrame;
    return isCasting() || RootSkill()->isCasting() || (frame != 0 && m_state.cancelFrame == frame);
}

void Skill::SetBaseMementoInfo(SkillBaseInfoMemento& memento)
{
    memento = m_state;
    memento.linkedCoolTime = m_linkedSkill ? m_linkedSkill->m_state.coolTime : Fixed64::Zero;
    memento.linkedRemainCoolTime = m_linkedSkill ? m_linkedSkill->m_state.remainCoolTime : Fixed64::Zero;
    if (m_skillAnimation)
        m_skillAnimation->Save(memento);

    if (!HasLiveEffects())
        return;
    for (SkillEffectBase* effect : m_serializeEffects)
        if (effect)
            effect->Serialize();
}

void Skill::DeSerializeBaseInfo(const SkillBaseInfoMemento& memento)
{
    m_state = memento;
    SetRemainCooltime(memento.remainCoolTime);
    if (m_linkedSkill) {
        m_linkedSkill->m_state.coolTime = memento.linkedCoolTime;
        m_linkedSkill->SetRemainCooltime(memento.linkedRemainCoolTime);
    }

    for (const auto* effects : {&m_serializeEffects, &m_shownEffects})
        for (SkillEffectBase* effect : *effects)
            if (effect)
                effect->DropUndoneRun();
    if (HasLiveEffects())
        for (SkillEffectBase* effect : m_serializeEffects)
            if (effect)
                effect->DeSerialize();

    // The record holds over whatever the effects have just written to the skill or its time source.
    m_state = memento;
    if (m_skillAnimation)
        m_skillAnimation->Restore(memento);
}

void Skill::ReturnRingBuffer()
{
    for (SkillEffectBase* effect : m_serializeEffects)
        if (effect)
            effect->ReturnRingBuffer();
}
