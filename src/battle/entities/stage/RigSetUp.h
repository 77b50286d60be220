#pragma once
#include "battle/Fwd.h"

// What a battle takes over from its camera rig. A rig has no other way to change the fight, and this one is closed
// while a round runs: whom a client's camera follows must not decide anything then.
namespace RigSetUp {
// Leans the fighters by the camera's pitch in degrees, so that it sees them square on.
void TiltFighters(float pitch);

// Lets the rig's walls stop both fighters and stand around the middle between them. Each argument may be null.
void EncloseFighters(const MovingWallCenterPosition* wall, const MovingEntity* target, const MovingEntity* other);

// Sets the distance between the two walls. Returns false while a round runs.
bool SpreadWalls(const MovingWallCenterPosition& wall, float distance);
} // namespace RigSetUp
