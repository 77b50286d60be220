#pragma once
#include "battle/skillfx/cutscene/items/SimpleActorEvents.h"
#include "engine/math/Curve.h"

// Moves one property of the actor from a start value to an end value. Once triggered it runs by the game clock,
// whatever the cutscene does. A jump over it leaves the end value; reversing or stopping it brings back the start
// value. It stays with the actor of its first trigger.
class SimpleTweenBase : public SimpleActorEvent {
public:
    void Trigger(SceneObject& actor) override;

    void Reverse(SceneObject& actor) override { StopActor(actor); }

    void Skip() override;
    void StopActor(SceneObject& actor) override;

    float EndTime() const { return fireTime + m_duration; }

    bool m_ignoreTimeScale = true; // slow motion doesn't slow it
    float m_duration = 1;          // seconds

    // Maps the even progress to the factor that is applied.
    AnimationCurve m_animationCurve{{{0, 0, 0, 1}, {1, 1, 1, 0}}};

    FIELDS_OF(SimpleTweenBase, SimpleActorEvent, m_ignoreTimeScale, m_duration, m_animationCurve)

protected:
    // Applies the factor: 0 gives the start value, 1 the end value.
    virtual void OnUpdate(SceneObject& /*target*/, float /*factor*/) {}

private:
    Routine RunFactor();
    void Apply(float factor);

    float m_Factor = 0; // 0 to 1
    Ref<SceneObject> m_target;
};

class SimpleTweenPosition : public SimpleTweenBase {
public:
    Vec3 from;
    Vec3 to;
    bool worldSpace = false; // otherwise the positions are local

    FIELDS_OF(SimpleTweenPosition, SimpleTweenBase, from, to, worldSpace)

protected:
    void OnUpdate(SceneObject& target, float factor) override;
};

// Outside world space it sets the rectangle's anchored position.
class SimpleTweenPosition_canvas : public SimpleTweenPosition {
    void OnUpdate(SceneObject& target, float factor) override;

    FIELDS_OF(SimpleTweenPosition_canvas, SimpleTweenPosition)
};

class SimpleTweenRotation : public SimpleTweenBase {
public:
    Vec3 from; // degrees
    Vec3 to;   // degrees

    // Turns the shortest way instead of through the angles.
    bool quaternionLerp = false;

    FIELDS_OF(SimpleTweenRotation, SimpleTweenBase, from, to, quaternionLerp)

protected:
    void OnUpdate(SceneObject& target, float factor) override;
};

class SimpleTweenRotation_canvas : public SimpleTweenRotation {
    FIELDS_OF(SimpleTweenRotation_canvas, SimpleTweenRotation)
};

class SimpleTweenScale : public SimpleTweenBase {
public:
    Vec3 from{1, 1, 1};
    Vec3 to{1, 1, 1};

    FIELDS_OF(SimpleTweenScale, SimpleTweenBase, from, to)

protected:
    void OnUpdate(SceneObject& target, float factor) override;
};

class SimpleTweenScale_canvas : public SimpleTweenScale {
    FIELDS_OF(SimpleTweenScale_canvas, SimpleTweenScale)
};

// Fades the actor's graphic.
class SimpleTweenAlpha_canvas : public SimpleTweenBase {
public:
    float m_from = 1; // 0 to 1
    float m_to = 1;   // 0 to 1

    FIELDS_OF(SimpleTweenAlpha_canvas, SimpleTweenBase, m_from, m_to)

protected:
    void OnUpdate(SceneObject& target, float factor) override;
};

// Fades the actor's canvas group.
class SimpleTweenCanvasGroupAlpha_canvas : public SimpleTweenAlpha_canvas {
    void OnUpdate(SceneObject& target, float factor) override;

    FIELDS_OF(SimpleTweenCanvasGroupAlpha_canvas, SimpleTweenAlpha_canvas)
};

class SimpleTweenColor_canvas : public SimpleTweenBase {
public:
    Color m_from;
    Color m_to;

    FIELDS_OF(SimpleTweenColor_canvas, SimpleTweenBase, m_from, m_to)

protected:
    void OnUpdate(SceneObject& target, float factor) override;
};
