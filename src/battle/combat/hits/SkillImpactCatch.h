#pragma once
#include "battle/combat/hits/SkillImpactInfo.h"
#include "core/ids/battle.h"
#include "core/text/StringDefine.h"
#include "engine/animation/AnimationClip.h"

// The hit volume of a grab. It takes one target in an activation, lets go at its end, and cancels its skill on a miss.
class SkillImpactCatch : public SkillImpactInfo {
public:
    // These are flags. None means a standing target.
    using CatchType = ids::SkillImpactCatch_CatchType;

    // What the victim plays from this time of the grab animation on.
    struct TargetReaction {
        float normalizedTime = 0; // 0 to 1 of the grab
        ReactionType grabType{};
        FIELDS(TargetReaction, normalizedTime, grabType)
    };

    std::string_view LayerInSkill() const override { return StringDefine::Layer_SkillImpactCatch; }

    void Initialize(float animationFrame) override;
    void PreLoad() override;
    void Release() override;
    void StartEffect() override;
    void EndEffect() override;
    bool ProcessImpact(Transform* colliderTransform) override;

    // Only the first hit carries the grab's reaction.
    ReactionType reactionType() const override { return IsHitDirty() ? ReactionType::DamagedRandom : m_reactionType; }

    // Tells whether the target is in a state that this volume grabs.
    bool CheckSkillImpactCatch(Actor* target) const;

    ReactionType GetGrabType(float normalizedTime) const;

    // A grabber who faces Left doesn't turn the victim over.
    bool m_isInvert = false;

    // The victim is held by this node.
    std::string m_attachTargetNodeName;

    Ref<SceneObject> m_catchedEffect;        // appears when the grab succeeds
    Vec3 m_catchedEffectLocalOffset;         // metres from the grabber, in the grabber's space
    ReactionType m_catchedReaction{};        // what the victim plays when they are grabbed; replaces m_reactionType
    CatchType m_catchType = CatchType::None; // the states in which a target can be grabbed
    Ref<AnimationClip> m_catchAnimationClip; // moves the nodes that carry the victim

    // The victim's reaction to being let go.
    ReactionType m_catchedEndAnimation{};

    // The victim's animation freezes at this normalised time.
    bool m_stopAnimation = false;
    float m_stopAnimationRatio = 1; // 0 to 1

    bool m_failCatchAction = true;                               // the game doesn't read this
    AnimationState m_failCatchActionState = AnimationState::MAX; // the game doesn't read this
    std::vector<TargetReaction> m_targetReactions; // what the victim plays later in the grab, by rising time

    FIELDS_OF(SkillImpactCatch, SkillImpactInfo, m_isInvert, m_attachTargetNodeName, m_catchedEffect,
              m_catchedEffectLocalOffset, m_catchedReaction, m_catchType, m_catchAnimationClip, m_catchedEndAnimation,
              m_stopAnimation, m_stopAnimationRatio, m_failCatchAction, m_failCatchActionState, m_targetReactions)
};
