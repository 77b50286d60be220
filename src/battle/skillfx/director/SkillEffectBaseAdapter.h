#pragma once
#include "battle/Fwd.h"
#include "engine/animation/Timeline.h"

// Stands for an effect at one moment of a SkillDirector's timeline, on the effect's own object. It does nothing.
class SkillEffectBaseAdapter : public TimelineEvent {
public:
    void OnCreated() override { SetEnabled(false); }

    FIELDS_OF(SkillEffectBaseAdapter, TimelineItem)
};

// Stands for an effect that lasts, and keeps the item's seconds and the effect's frames in step. In the game it does so
// once, when it is created, and then switches itself off. Without a skill or an animation effect above it, it changes
// nothing.
class SkillEffectBaseAdapter_Action : public TimelineAction {
public:
    void OnCreated() override;

    // The effect on this object. A plain one is added when there is none.
    SkillEffectBase* adaptee();

    // These convert between seconds and frames of the animation. The frame -1 means its end.
    // An animation without length gives 0.
    float GetFrame(float time) const;
    float GetTime(float frame) const;

    // Also moves the effect's frames.
    void SetFiretime(float time);

    // Sets the effect's frames from the item.
    void RefreshAdaptee();

    // Sets the item from the effect's frames.
    void RefreshAdapter();

    // An authoring tool drives the effect through these.
    void Initialize() override;
    void Trigger() override;
    void ReverseTrigger() override;

    void Stop() override { ReverseTrigger(); }

    void End() override { ReverseTrigger(); }

    // Nothing calls these yet.

    // Also moves the effect's frames.
    void SetDuration(float seconds);

    void SetDefaults() { SetDuration(1); }

    void Run();
    void UpdateEffect(float normalizedTime);

    float skillLength = 0;     // seconds
    float skillTotalFrame = 0; // frames

    FIELDS_OF(SkillEffectBaseAdapter_Action, TimelineAction, skillLength, skillTotalFrame)

private:
    // Takes the length from the skill or the animation effect above. Answers false when there is neither.
    bool MeasureHost();
};
