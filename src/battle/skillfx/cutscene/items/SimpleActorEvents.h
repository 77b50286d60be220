#pragma once
#include "battle/skillfx/cutscene/CutsceneLayers.h"
#include "engine/animation/Timeline.h"

// The base of the events on a SimpleObjectTrack. Most of them trigger only in a layer that the cutscene plays, but
// reverse and stop in any.
class SimpleActorEvent : public ActorEvent {
public:
    int32_t m_applyLayer = AllCutsceneLayers; // a mask

    FIELDS_OF(SimpleActorEvent, TimelineItem, m_applyLayer)

protected:
    bool IsValidLayer() const { return IsInPlayingLayer(*this, m_applyLayer); }
};

// Plays a state of the actor's animator from its beginning.
class SimpleAnimationPlayer : public SimpleActorEvent {
public:
    void Trigger(SceneObject& actor) override;
    void Reverse(SceneObject& actor) override;

    std::string m_clipName; // the name of the animator's state

    FIELDS_OF(SimpleAnimationPlayer, SimpleActorEvent, m_clipName)
};

// Switches the actor's animator off when it triggers.
class SimpleAnimationStopper : public SimpleActorEvent {
public:
    void Trigger(SceneObject& actor) override;

    FIELDS_OF(SimpleAnimationStopper, SimpleActorEvent)
};

// Switches the actor's animator off when it triggers, reverses or stops.
class SimpleAnimatorDisabler : public SimpleAnimationStopper {
public:
    void Reverse(SceneObject& actor) override { StopActor(actor); }

    void StopActor(SceneObject& actor) override;

    FIELDS_OF(SimpleAnimatorDisabler, SimpleAnimationStopper)
};

// Switches the actor's animator on, and off again when it reverses or stops.
class SimpleAnimatorEnabler : public SimpleAnimatorDisabler {
public:
    void Trigger(SceneObject& actor) override;

    FIELDS_OF(SimpleAnimatorEnabler, SimpleAnimatorDisabler)
};

// Changes the speed of the actor's animator until it reverses or stops.
class SimpleAnimatorSpeed : public SimpleActorEvent {
public:
    void Trigger(SceneObject& actor) override;

    void Reverse(SceneObject& actor) override { StopActor(actor); }

    void StopActor(SceneObject& actor) override;

    float m_speed = 0; // a factor

    FIELDS_OF(SimpleAnimatorSpeed, SimpleActorEvent, m_speed)

private:
    float m_preSpeed = 0;
    bool m_onTrigger = false;
};

// Plays a clip of an animator that stands on the actor itself and has no controller. It ignores the layers.
class SimpleLegacyAnimPlayer : public SimpleActorEvent {
public:
    void Trigger(SceneObject& actor) override;

    void Reverse(SceneObject& actor) override { StopActor(actor); }

    void StopActor(SceneObject& actor) override;

    // Without a name, the animator's first clip plays.
    std::string m_clipName;

    FIELDS_OF(SimpleLegacyAnimPlayer, SimpleActorEvent, m_clipName)
};

// Places the actor and shows it until the event reverses or the cutscene stops.
class EffectEnabler : public SimpleActorEvent {
public:
    void Trigger(SceneObject& actor) override;
    void Reverse(SceneObject& actor) override;
    void StopActor(SceneObject& actor) override;

    Vec3 localPosition;
    Vec3 localScale{1, 1, 1};
    Vec3 localRotation; // degrees

    // An actor that was placed in advance stays where it is unless this is set.
    bool m_useCustomTransform = false;

    FIELDS_OF(EffectEnabler, SimpleActorEvent, localPosition, localScale, localRotation, m_useCustomTransform)
};

// Hides the actor.
class EffectDisabler : public SimpleActorEvent {
public:
    void Trigger(SceneObject& actor) override;

    FIELDS_OF(EffectDisabler, SimpleActorEvent)
};
