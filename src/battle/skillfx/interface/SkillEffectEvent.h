#pragma once
#include "core/ids.h"
#include "core/ids/battle.h"
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

// Put this on a projectile to show a pooled effect where it lands or explodes. It has no timeline.
class SkillEffectEvent : public Component {
public:
    using Type = ids::SkillEffectEvent_Type;

    // Does nothing for the other type.
    void StartEffectEvent(Type type);

    Type effectType = Type::Explosion; // the moment at which the effect shows
    Ref<SceneObject> effectTemplate;

    // Only a warning range is scaled.
    Vec3 scale{1, 1, 1};

    FIELDS_OF(SkillEffectEvent, Component, effectType, effectTemplate, scale)
    METHODS(SkillEffectEvent, StartEffectEvent)
};
