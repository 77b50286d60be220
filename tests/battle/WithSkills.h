#pragma once
#include "WithDuelClock.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/actor/Actor.h"
#include "battle/skillfx/SkillEffectBase.h"

// Writes down the calls of its timeline: S for the start, U for an update and E for the end.
class TracingEffect : public SkillEffectBase {
public:
    void StartEffect() override { trace += 'S'; }

    using SkillEffectBase::UpdateEffect;

    void UpdateEffect() override { trace += 'U'; }

    void EndEffect() override
    {
        SkillEffectBase::EndEffect();
        trace += 'E';
    }

    std::string trace;
};

// A battle component whose skills need no table rows.
class BareBattle : public Battle {
public:
    void InitializeSkills()
    {
        RefreshSkills();
        for (Skill* skill : m_skills)
            BindSkill(skill, [](std::string_view) { return nullptr; }, skill->state());
    }
};

// A plain actor with skills of a fixed length. A frame lasts a quarter of a second.
class WithSkills : public WithDuelClock {
protected:
    Skill* AddSkill(std::string name, float seconds = 1)
    {
        Skill* skill = SceneObject::Create(std::move(name), m_actor->transform)->Add<Skill>();
        skill->m_animationState = AnimationState::Skill01;
        skill->m_animationTime = seconds;
        return skill;
    }

    template <class Effect>
    static Effect* AddEffect(Skill* skill, float startFrame = -1, float endFrame = -1)
    {
        Effect* effect = SceneObject::Create("Effect", skill->transform)->Add<Effect>();
        effect->m_fStartFrame = startFrame;
        effect->m_fEndFrame = endFrame;
        return effect;
    }

    void Prepare()
    {
        m_battle->Initialize(m_actor);
        m_battle->InitializeSkills();
    }

    void Step(int32_t frames = 1)
    {
        for (; frames > 0; --frames) {
            ++SyncClock::current->m_currentFrame;
            SyncClock::current->m_realtimeSinceStartup += SyncClock::current->m_fixedTime;
            for (Skill* skill : m_battle->skillList())
                skill->LocalUpdate();
        }
    }

    Ref<Actor> m_actor = SceneObject::Create("Actor")->Add<Actor>();
    Ref<BareBattle> m_battle = m_actor->AddBattleController<BareBattle>();
};
