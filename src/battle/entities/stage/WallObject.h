#pragma once
#include "engine/scene/SceneObject.h"

// Marks a wall below a MovingWallCenterPosition, which gives it a tag. The mark alone stops nobody.
class WallObject : public Component {
public:
    Ref<SceneObject> m_cWallEffectObject; // the game doesn't read this
    FIELDS_OF(WallObject, Component, m_cWallEffectObject)
};
