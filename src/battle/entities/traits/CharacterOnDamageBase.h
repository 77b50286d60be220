#pragma once
#include "battle/entities/traits/Traits.h"

// How a fighter takes a hit: the loss of points, the hit delay, the reaction and the voice.
class CharacterOnDamageBase : public IOnDamageApplyDamage,
                              public IOnDamageReaction,
                              public IOnDamageHitDelay,
                              public IOnDamageHitVoice,
                              public IOnDamageHP,
                              public IOnDamageGuardPoint {
public:
    void ApplyDamage(Actor* mine, Actor* attacker, Fixed64 fDamage, bool isSendHP) override;
    void PlayReaction(Actor* mine, Actor* attacker, SkillImpactInfo_ReactionType eReactionType,
                      SkillImpactInfo* skillImpactInfo) override;
    void ApplyHitDelay(Actor* hitedTarget, SkillImpactInfo* impact) override;
    void PlayHitVoice(Actor* actor, bool enableMultiVoice, SkillImpactInfo_ReactionType reaction) override;
    void SyncHP(Actor* mine, Actor* attacker, Fixed64 damage) override;
    void UpdateTriggerGuardPoint(Character* mine, SkillImpactInfo* impactInfo, Fixed64 damage) override;
};

// Reacts to hits without losing hit points. Nothing adds it yet; the duel would replace it when a round begins.
class CharacterOnDamageZero : public CharacterOnDamageBase {
public:
    void ApplyDamage(Actor*, Actor*, Fixed64, bool) override {}
};
