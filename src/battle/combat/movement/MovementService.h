#pragma once
#include "battle/Fwd.h"
#include "engine/base/Object.h"
#include "engine/math/Math.h"

#include <memory>

// Walks a fighter to a goal, and reports when it is there or can't get there. Get a service from
// MovementServiceLocator, which hands it out again after the frame in which it ended. A rollback ignores services.
class MovementServiceBase : public std::enable_shared_from_this<MovementServiceBase> {
public:
    using ServiceEndCallback = std::function<void(bool success)>;

    virtual ~MovementServiceBase() = default;

    virtual Vec3 GetDestination() const = 0;

    Vec3 FinalDestination() const { return GetDestination() + Offset; }

    virtual bool IsValid() const { return m_owner; }

    // Sends the owner on its way. Ends the service and returns false when a wall is in between.
    bool Start();

    void UpdateSpeed();

    bool IsEnd() const { return m_isEnd; }

    // Nothing calls these yet: no service is ever handed out.

    virtual bool IsReached() const;

    // Calls the callback, the first time only.
    virtual void End(bool success);

    // Clears the owner's destination, and gives the service back to its pool.
    virtual void Release();

    // The owner's id.
    int64_t EntityID = 0;

    // Is added to the goal.
    Vec3 Offset;

    // The goal moves, so every update sends it again. Other services need a call of Start.
    bool IsDynamic = false;

    // The service has been updated in this frame.
    bool IsDirty = false;

    // The service sets the movement's speed to one of the two speeds.
    bool UseBackStepSpeed = true;
    float ForawrdSpeed = 0;
    float BackwardSpeed = 0;

protected:
    // Hands the service to the mediator, which ends it at once when the goal is already reached.
    void Init(Actor* actor, float distance, ServiceEndCallback endCallback);

    Ref<Actor> m_owner;

    // The goal counts as reached within this distance on the ground.
    float m_distance = 0;

private:
    bool m_isEnd = false;
    ServiceEndCallback m_callback;
};

// A service that ends after a time.
class ITimeBased {
public:
    virtual ~ITimeBased() = default;
    virtual void Update(float deltaTime) = 0;
    virtual float RemainTime() const = 0;
};

// Only functions of MovementServiceLocator that nothing calls yet use these, down to the end of the file.

// Walks to a fixed point.
class MovementServiceDestination : public MovementServiceBase {
public:
    void Set(Actor* owner, Vec3 target, float distance, ServiceEndCallback endCallback);

    Vec3 GetDestination() const override { return m_targetPosition; }

private:
    Vec3 m_targetPosition;
};

// Walks in one direction for some seconds.
class MovementServiceDuration : public MovementServiceBase, public ITimeBased {
public:
    void Set(Actor* owner, Vec3 direction, float duration, float distance, ServiceEndCallback endCallback);
    Vec3 GetDestination() const override;

    bool IsReached() const override { return m_duration <= 0; }

    void Update(float deltaTime) override { m_duration -= deltaTime; }

    float RemainTime() const override { return m_duration; }

private:
    Vec3 m_direction;
    float m_duration = 0;
};

// Walks to another actor.
class MovementServiceEntity : public MovementServiceBase {
public:
    // With `failChangedTarget` the walk fails when the owner aims at somebody else.
    void Set(Actor* owner, Actor* target, float distance, bool failChangedTarget, ServiceEndCallback endCallback);

    Vec3 GetDestination() const override;
    bool IsValid() const override;
    void Release() override;

private:
    Ref<Actor> m_target;
    bool m_isFailChangedTarget = false;
};

// Walks to the spot from which a skill reaches the target: on the owner's side, or behind the target if a wall is
// there.
class MovementServiceSkillRange : public MovementServiceBase {
public:
    void Set(Actor* owner, Actor* target, float skillMaxRange, float distance, ServiceEndCallback endCallback);
    Vec3 GetDestination() const override;
    bool IsReached() const override;
    void Release() override;

private:
    Ref<Actor> m_target;
    float m_skillMaxRange = 0;
};
