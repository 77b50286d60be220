#pragma once
#include "engine/base/Fwd.h"
#include "engine/math/Math.h"

// Moves an element of the interface to where the battle's camera shows a point of the world. Does nothing without that
// camera.
void PlaceOverWorld(Transform& element, Vec3 point);
