#pragma once
#include "battle/entities/base/BaseEntity.h"
#include "core/ids/battle.h"
#include "engine/scene/SceneObject.h"

// An entity with a movement component that faces one way along the fighting line. Left looks towards +x, and Right
// towards -x.
class MovingEntity : public BaseEntity {
public:
    virtual float RunSpeed() const { return m_speed; }

    virtual float WalkSpeed() const { return m_speed; }

    // Stores the factor and applies it to the movement's speed.
    void SetSpeedTweak(float tweak);

    // Places the entity, also off its fixed depth, and starts its movement over.
    virtual void ResetPosition(Vec3 position);

    // Turns the entity and tells its IDirectionChange traits. Does nothing without a movement or with dontSetDirection.
    virtual void SetDirection(Movement_Direction dir);

    // Turns the entity by 180 + `dir.y` degrees about the vertical. The facing stays, and no trait is told.
    virtual void SetDirection(Vec3 dir);

    // None turns the entity to the identity rotation and keeps the facing.
    void SetDirection(SkillEffectActorTurn_Direction dir);

    virtual Movement_Direction GetDirection() const { return m_currentDir; }

    virtual bool IsHorizontalDirection() const { return false; }

    Movement_Direction currentDir() const { return m_currentDir; }

    void Move(Vec3 inputLocal);

    // Allows a distance of 0.1 and ignores the height.
    bool IsAtPosition(Vec3 pos) const;

    void SetAIMoveFixedAxisZ(bool isFixedAxisZ);

    // Takes the setting from the current scene's content guide, if there is one.
    void SetAIMoveFixedAxisZ();

    template <class T>
    T* AddMovement()
    {
        T* added = object->Add<T>();
        StartMovement(added);
        return added;
    }

    // Starts the present movement over when it is a T, and otherwise replaces it.
    template <class T>
    T* ChangeMovement()
    {
        if (T* present = dynamic_cast<T*>(movement.Get())) {
            StartMovement(present);
            return present;
        }
        DestroyMovement();
        return AddMovement<T>();
    }

    // Nothing calls these yet.

    void MoveForward(float tweak);

    // Allows a distance of 0.1 and ignores the height.
    bool IsReachedMovementTarget() const;

    // These return seconds, or the largest float for an entity that can't run.
    float CalculateTimeToReachPosition(Vec3 pos) const;
    float CalculateTimeToReachPosition(float distance) const;

    float SpeedRaw() const { return m_speed; }

    float SpeedTweakRaw() const { return m_speedTweak; }

    void SetSpeedTweakRaw(float tweak) { m_speedTweak = tweak; }

    Part<Movement> movement;

    // The template sets these.
    float m_mass = 0;              // sets the gravity
    float m_drag = 0;              // metres a second that the forces lose in each second
    float m_speed = 0;             // metres a second; a fighter runs by its stats instead
    bool dontSetDirection = false; // the entity never turns
    FIELDS_OF(MovingEntity, BaseEntity, m_mass, m_drag, m_speed, dontSetDirection)

protected:
    float m_speedTweak = 1;
    Movement_Direction m_currentDir = Movement_Direction::Left;

private:
    void StartMovement(Movement* started);
    void DestroyMovement();
};
