#pragma once
#include "battle/combat/hits/CatchMemento.h"

// Carries the opponent whom a fighter has grabbed. The victim hangs under a chain of nodes below the grabber, which an
// animator of its own moves in step with the grabber's.
class CatchActor {
public:
    static constexpr std::string_view InvertNode = "InvertRoot";
    static constexpr std::string_view RootNode = "CatchRoot";
    static constexpr std::string_view ChildNode = "Bone_Catch";
    static constexpr std::string_view AttachNode = "Attch";
    static constexpr std::string_view State = "Catch";
    static constexpr float HeightOffset = 0.1f;

    explicit CatchActor(Actor* owner);

    void Release();

    // A target that has neither the named node nor a spine is not grabbed.
    void Attach(Actor* target, SkillImpactCatch* impact);
    void Attach(Actor* target, std::string_view nodeName, SkillImpactCatch* impact);

    // Puts the victim down, if there is one. The caller sends the reaction.
    void Detach(SkillImpactInfo_ReactionType reaction);

    void ChangeAnimationClip(AnimationClip* clip);

    // Makes now what the first grab with this clip would allocate.
    void PrepareFor(AnimationClip* clip);

    void Play();
    void LocalUpdate();

    // Takes the animator out of the engine's hands.
    void InitializeInputKeySync();

    // Call SetMementoPost for both fighters before either is restored, and SetMemento after both are.
    void CreateMemento(CatchMemento& memento) const;
    void SetMementoPost(const CatchMemento& memento);
    void SetMemento(const CatchMemento& memento);

    // Tells whether the state has a reference to the object.
    bool RefersTo(const Object* object) const;

    Actor* target() { return m_state.target; }

    const Actor* target() const { return m_state.target; }

    SkillImpactCatch* ImpactCatch() const { return m_state.impactCatch; }

    bool isCatched() const { return m_state.isCatched; }

    // Nothing calls these yet.
    void SetUpdateMode(bool isSync);
    void RestoreAnimtor();

    // A victim who is let go inside the grabber lands this far ahead.
    Vec3 DetachTargetOffset{0, 0, 0.2f};

private:
    void CreateNodes();
    void CreateAnimator();
    void ResetNodes();
    void HangOnAttachNode(const Transform& grip, bool isInvert);
    void ShowCatchEffect(const SkillImpactCatch& impact) const;
    void HoldFighters(bool isHeld);
    void AnimateTarget();
    void ReturnTargetToParent();
    void ReleaseAnimationSpeed();
    Vec3 LandingPoint() const;

    CatchMemento m_state;
    Ref<Actor> m_owner;

    // The chain of nodes, from the outside in. A model's own chain may lack the bone.
    Ref<Transform> m_attachCatchRoot;
    Ref<Transform> m_catchRoot;
    Ref<Transform> m_boneCatch;
    Ref<Transform> m_attachNode;

    Ref<Animator> m_animator;
};
