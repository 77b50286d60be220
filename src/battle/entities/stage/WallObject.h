#pragma once
#include "engine/scene/SceneObject.h"

// Marks an object of the stage as a wall.
class WallObject : public Component {
public:
    Ref<SceneObject> m_cWallEffectObject; // the game doesn't read this
    FIELDS_OF(WallObject, Component, m_cWallEffectObject)
};
