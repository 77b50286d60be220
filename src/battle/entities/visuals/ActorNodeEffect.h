#pragma once
#include "battle/Fwd.h"
#include "engine/scene/Component.h"

// Runs the skill effects below it as lasting decorations of a body. No template has this component yet.
class ActorNodeEffectList : public Component {
public:
    void OnCreated() override;

    // Starts the effects whose node the body has, in place of those that run.
    void Initialize();

    void ResetList();

    // Runs the mirrored effects again, after a turn.
    void RefreshNodeEffect();

    void UpdateSkillEffectScale();

    // Nothing calls this yet.
    void LocalUpate();

    // The started effects.
    std::vector<Ref<SkillEffectBase>> m_activeEffect;

    // The started effects that depend on the facing.
    std::vector<Ref<SkillEffectBase>> m_refreshEffect;

    FIELDS_OF(ActorNodeEffectList, Component)

private:
    std::vector<Ref<SkillEffectBase>> m_effecList;
};

// Holds a list of decorations for each model preset. No template has this component yet.
class ActorNodeEffect : public Component {
public:
    // An index outside the list leaves no current one.
    void Initialize(int32_t index);

    ActorNodeEffectList* GetCurrentNodeEffect() const { return m_currentEffect; }

    std::vector<Ref<ActorNodeEffectList>> m_nodeEffectList; // the presets name these by index
    FIELDS_OF(ActorNodeEffect, Component, m_nodeEffectList)

private:
    Ref<ActorNodeEffectList> m_currentEffect;
};
