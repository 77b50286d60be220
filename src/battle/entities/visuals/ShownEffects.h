#pragma once
#include "battle/Fwd.h"
#include "engine/math/Math.h"

// Remembers which effects were shown lately, because a frame that runs again after a rollback must not show them twice.
// Returns true when this one was. Without a position, all that a frame shows of one template counts as one effect.
bool IsShownAgain(const SceneObject& effect, Vec3 position = {});
