#pragma once
#include "battle/Fwd.h"
#include "battle/netcode/snapshots/Saved.h"
#include "core/ids/battle.h"
#include "core/text/StringDefine.h"
#include "engine/scene/Component.h"

// Marks an effect that only shows something, and so is not saved: SkillEffectBase::IsSaved answers false.
class IMementoExeclude {
public:
    virtual ~IMementoExeclude() = default;
};

// Where an effect stands on its timeline.
struct SkillEffectMemento {
    static constexpr auto PoolType = SyncSimulation::GameStateType::SkillEffect;

    float endNormalizedTime = 0;

    // The time of the last update, or -1 before the first.
    float previousTime = -1;

    // The effect has ended in this run.
    bool bIsDirty = false;

    bool isRunning = false;

    // A derived effect with little state keeps it here instead of declaring a struct.
    int32_t intVariable = 0;
    float floatVariable = 0;
    bool boolVariable = false;
    bool bool2Variable = false;

    FIELDS(SkillEffectMemento, endNormalizedTime, previousTime, bIsDirty, isRunning, intVariable, floatVariable,
           boolVariable, bool2Variable)
};

// The base of everything that happens on the timeline of a skill or an animation. Its host tells it the normalised time
// in every frame, and it turns that into StartEffect, UpdateEffect and EndEffect.
//
// A rollback restores an earlier frame and simulates on from there, so each of these calls may come again for the same
// moment. They may change only what a snapshot holds; an IMementoExeclude must not change the fight at all.
//
// A derived effect with a state struct declares `Saved<ItsMemento> m_state{this};`, which is then saved and restored
// with the timeline. It overrides Serialize and DeSerialize only for state that other objects hold.
class SkillEffectBase : public Component, public StateOwner {
public:
    using SkillBehaviour = ids::SkillEffectBase_SkillBehaviour;

    // For authoring tools. The game takes the name of any node.
    static constexpr std::string_view NodeOptions[] = {StringDefine::Root, StringDefine::MeshRoot, "NodeName"};

    // Among effects with the same start frame, higher priorities run first. The skill asks once, at its set-up.
    virtual Priority priority() const { return Priority::Normal; }

    // Lets an animation leave out all effects of a kind, such as the sounds.
    virtual SkillBehaviour type() const { return SkillBehaviour::None; }

    // What the effect wants of its host.

    // Snapshots keep the effect's state.
    bool IsSaved() const;

    // The effect starts over in each pass of a looping skill, unless that loops without end.
    virtual bool PlaysInEachLoop() const { return false; }

    // The effect goes on while the skill's others are stopped.
    virtual bool RunsDuringStop() const { return false; }

    // The effects after this one wait.
    virtual bool HoldsLaterEffects() const { return false; }

    // The effect's end puts nothing away, because its start gives only a push: a sound, for example, or a shake.
    virtual bool IsOneShot() const { return false; }

    // The physics layer that the skill gives the effect's object. An empty name leaves the object in its own.
    virtual std::string_view LayerInSkill() const { return {}; }

    // Runs when the skill has collected and initialised the effect.
    virtual void JoinSkill(::Skill& /*skill*/) {}

    // Runs when the host is set up, and again whenever it is set up anew. Turns the frames into normalised times.
    // `animationFrame` is the length of the host's timeline. Overrides call their base first.
    virtual void Initialize(float animationFrame);

    // Runs while the battle loads, for effects that set IsPreLoad. Whatever the first start would allocate or load is
    // made here, because a step of the fight must not.
    virtual void PreLoad() {}

    // Runs when the fighter leaves the battle. The effect lets go of all that it refers to, and never runs again.
    virtual void Release();

    // Begins a run: is called at each cast, before the first frame.
    virtual void Run();

    // The host's form, with the normalised time of each frame: makes at most one of the calls StartEffect,
    // UpdateEffect() and EndEffect. An effect that has ended ignores it. Override it only to replace that rule.
    virtual void UpdateEffect(float animationTime);

    // Runs when the skill is cancelled, and when it ends. Ends the effect now, unless it has ended.
    virtual void Cancel();

    // Forgets the last run. Is called at each cast, and before each later pass in which the effect starts over. An
    // override clears its state here, because a cast that a rollback takes back never comes to its end.
    virtual void Reset();

    // Runs in the frame that crosses the start. It may end its own skill or cast another one.
    virtual void StartEffect() {}

    // The effect's own form, without a time: runs in each frame between the start and the end. Most effects override
    // this one. Overriding one of the two forms hides the other; `using SkillEffectBase::UpdateEffect;` brings it back.
    virtual void UpdateEffect() {}

    // Is called once in a run: when the end is crossed, or at a cancel, then also for an effect that hasn't started.
    // Overrides call this, which marks the effect as ended.
    virtual void EndEffect();

    // Ends the effect silently, when a rollback takes its run back, started or not. It removes what the effect shows,
    // and must leave the fight alone: the snapshot holds that already. An IMementoExeclude gets a Cancel instead.
    virtual void EndEffectEmpty();

    // Takes back a run that began after the frame that is being restored. An earlier run stays as it is, with what it
    // has left behind on purpose; but if it was cancelled after that frame, an effect that isn't saved goes on. Hosts
    // call this for each of their effects, and then DeSerialize for those that were saved.
    void DropUndoneRun();

    // Call this when the frames of a new round are counted from 0: no rollback leads back to a run of the last one.
    void KeepRunOfLastRound();

    // These run for each frame that is saved, and when a rollback restores one. An IMementoExeclude gets neither.
    virtual void Serialize() { SaveStates(); }

    virtual void DeSerialize() { RestoreStates(); }

    // Gives the saved states away, when nothing can be restored any more: at a round's end, and before a pooled object
    // is used again.
    virtual void ReturnRingBuffer() { ReturnRings(); }

    // Adds this class's columns to an export record. Overrides call their base first.
    virtual void SkillEffectPatchExport(SkillEffectPatchData& data) const;

    // Makes the export record of one effect. Nothing uses this overload yet.
    static SkillEffectPatchData SkillEffectPatchExport(std::string_view skillIndex, const SkillEffectBase* skillEffect,
                                                       int32_t orderIndex, SkillEffectPatchData_EditMode editMode);

    void OnCreated() override { IsPreLoad = false; }

    // These return what was set, or else the nearest such component above the effect, or null.
    Actor* Owner() const;
    Skill* GetSkill() const;
    AnimationEffect* animationEffect() const;

    void SetOwner(Actor* owner);
    void SetSkill(Skill* skill);

    // Finds "root", "meshroot" or a node's name on the target, or on the owner when `target` is null. May return null.
    Transform* GetTargetByName(std::string_view name, Actor* target = nullptr) const;

    bool IsLoopSkill() const;

    // Is true in the skill's first pass, and without a skill.
    bool m_isSkillStart() const;

    bool isLastLoopSkill() const;

    // Tells whether a looping skill has begun another pass since the last update.
    bool IsNewPass(float animationTime) const;

    float StartNormalizedTime() const { return m_startNormalizedTime; }

    float EndNormalizedTime() const { return m_timeline.endNormalizedTime; }

    bool IsRunning() const { return m_timeline.isRunning; }

    bool IsDirty() const { return m_timeline.bIsDirty; }

    // Nothing calls these yet.

    bool IsSkillLoopEnd() const;

    void SetDirty() { m_timeline.bIsDirty = true; }

    Saved<SkillEffectMemento> m_timeline{this};

    // The position in the skill's list of all effects, or -1.
    int32_t m_effectIndex = -1;

    // Makes Run start nothing. An animation cancels its effects first, so this one takes no part in it. A skill cancels
    // only what still runs, so there the effect may still take part.
    bool IsSkip = false;

    bool IsPreLoad = false;

    // The template sets these. Frames of 0 or less mean the timeline's start and its end.
    float m_fStartFrame = -1;
    float m_fEndFrame = -1;

    // In a looping skill the effect starts once and goes on through the later passes, instead of starting again at its
    // start frame in each. Whatever this says, one with an end frame ends there in the first pass, and one without a
    // start frame starts only once.
    bool m_isLoop = false;

    // The skill doesn't collect this effect.
    bool IsIgnoreSkillEffectBase = false;

    FIELDS_OF(SkillEffectBase, Component, m_fStartFrame, m_fEndFrame, m_isLoop, IsIgnoreSkillEffectBase)

protected:
    // Tells whether the node must be looked up again, as after a change of the body that it belonged to.
    static bool IsNodeLost(const Transform* node);

    float m_startNormalizedTime = 0;

private:
    void GoOnAfterUndoneCancel();

    // The frames in which the latest run began and was cancelled, or -1 when no rollback can take that back.
    int32_t m_runFrame = -1;
    int32_t m_cancelFrame = -1;

    mutable Ref<Actor> m_owner;
    mutable Ref<Skill> m_skill;
    mutable Ref<AnimationEffect> m_animationEffect;
};
