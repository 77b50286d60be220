#pragma once
#include "battle/entities/base/IEntityInitializer.h"

// The steps that fighters and pets share. Give it to actors only.
class ActorInitializer : public IEntityInitializer {
public:
    void SetAudio(BaseEntity* entity) override;
    void SetAnimationEffectController(BaseEntity* entity) override;

protected:
    // Throws std::bad_cast for an entity that is no actor.
    static Actor& ActorOf(BaseEntity* entity);

    // Gives the movement its steering and its walls.
    static void SetSteeringValue(Movement& movement, Actor& actor);

    // `head` may be null.
    static void SetBones(Actor& actor, Transform* head);

    static void SetDriver(Actor& actor);

    // Adds the timers that every actor has. Call it before the battle component adds its own.
    static void AddTimers(Actor& actor);

    // The rim light is set between these two.
    static void CollectRenderers(Actor& actor);
    static void RememberMaterials(Actor& actor);
};
