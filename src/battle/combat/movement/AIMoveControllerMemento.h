#pragma once
#include "engine/base/Fields.h"
#include "engine/math/Math.h"

// What a round changes in a movement component. Velocities are in world units per second.
struct AIMoveControllerMemento {
    float speed = 0;

    // These are the raw values, before the weighting in the air.
    float mass = 0;
    float forceDrag = 0;

    Vec3 currentInputLocal;
    Vec3 velocityInput;
    Vec3 velocityForce;

    // Is added once, in the next step.
    Vec3 addTranslate;

    // The position after the last step, and how far that step went.
    Vec3 lastPosition;
    Vec3 instantAccel;

    // A force doesn't carry the entity past this point.
    Vec3 forceThreshold;

    float lastDistFromForceThreshold = std::numeric_limits<float>::max();
    bool IsTouchGround = false;
    float elapsedFalling = 0; // seconds
    float elapsedUpward = 0;  // seconds

    // Gravity is weaker around the top of this flight.
    bool useGravityWeight = false;

    // The seconds from the launch to the top, and the mass that is taken off there.
    float gravityWeightTime = 1;
    float gravityWeightValue = 7;

    bool unscaledTime = false;

    // Multiplies the frame time, for hit delays and freezes.
    float adjustDeltaTime = 1;

    // The margin inside the stage's limits.
    float flexibleRestrict = 0.1f;

    // The depth is locked at the z of this position.
    bool IsSetFixedAxisZ = false;
    Vec3 FixedAxisZPosition;

    // The mesh root is tilted, and requests to change that are ignored.
    bool isApplyRootSlope = false;
    bool isRootSlopeLock = false;

    // Lets a pet follow its owner.
    bool EnableMovement = false;

    bool constraintInput = false; // the game doesn't read this
    bool activeCollider = false;
    bool airbonePushEnable = false;   // the game doesn't read this
    bool airbonePushedEnable = false; // the game doesn't read this

    // The component and the transform hold these. A save copies them in and a restore writes them back.
    bool enable = false;
    Vec3 position;

    FIELDS(AIMoveControllerMemento, speed, mass, forceDrag, currentInputLocal, velocityInput, velocityForce,
           addTranslate, lastPosition, instantAccel, forceThreshold, lastDistFromForceThreshold, IsTouchGround,
           elapsedFalling, elapsedUpward, useGravityWeight, gravityWeightTime, gravityWeightValue, unscaledTime,
           adjustDeltaTime, flexibleRestrict, IsSetFixedAxisZ, FixedAxisZPosition, isApplyRootSlope, isRootSlopeLock,
           EnableMovement, constraintInput, activeCollider, airbonePushEnable, airbonePushedEnable, enable, position)
};
